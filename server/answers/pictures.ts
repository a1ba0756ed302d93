import { answers, file } from '../answers.ts'
import { samplePictures, type SamplePicture } from '../site/samplePictures.ts'

const figure = ({ name, about, svg, mark }: SamplePicture) => `
  <figure>
    <img src="data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}" alt="" />
    <figcaption><b>${name}</b>：${about}</figcaption>
    <button data-name="${name}" data-mark="${mark ? `kestrova:${mark}` : ''}">下载</button>
  </figure>`

/** A phone's album takes no SVG, so each becomes a PNG in the browser that downloads it. */
const page = () => `<!doctype html>
<html lang="zh-Hans">
<meta charset="utf-8" />
<meta name="viewport" content="width=device-width" />
<title>示例照片</title>
<style>
  body { max-width: 900px; padding: 16px; margin: auto; font: 16px/1.5 system-ui, sans-serif; color: #17202c }
  main { display: grid; grid-template-columns: repeat(auto-fill, minmax(240px, 1fr)); gap: 24px }
  figure { display: grid; gap: 8px; align-content: end; margin: 0 }
  img { max-width: 100%; max-height: 240px }
  button { min-height: 44px; font: inherit; color: #fff; background: #1c6fdc; border: 0; border-radius: 10px }
</style>
<h1>示例照片</h1>
<p>下载后，在实名认证或新建企业时从相册选择。其他照片都算清晰的照片、本人的脸。</p>
<main>${samplePictures().map(figure).join('')}</main>
<script>
  for (const button of document.querySelectorAll('button'))
    button.onclick = () => {
      const picture = button.parentElement.querySelector('img')
      const canvas = document.createElement('canvas')
      canvas.width = picture.naturalWidth
      canvas.height = picture.naturalHeight
      canvas.getContext('2d').drawImage(picture, 0, 0)
      canvas.toBlob((png) => {
        const link = document.createElement('a')
        link.href = URL.createObjectURL(new Blob([png, button.dataset.mark]))
        link.download = button.dataset.name + '.png'
        link.click()
      })
    }
</script>
</html>`

export default answers({ 'GET /sample/pictures': () => file('text/html; charset=utf-8', page()) })
