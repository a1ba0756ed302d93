/*
 * Answers look-ups of an invitation by the key in the path, with one route for each kind, and
 * serves an HTML page of sample pictures. That page joins the QR codes drawn for the caller's
 * origin with a bar code for each traffic card. The pictures are put into the page as data URLs,
 * so it needs no further request to show or save them.
 */
import drawBars from 'jsbarcode'
import QRCode from 'qrcode'
import { answers, file, refuse, textOf, type Ask } from '../answers.ts'
import { invitationFor, sampleCodes, type Invitation } from '../site/invitations.ts'
import { trafficCards } from '../site/trafficCards.ts'

/**
 * The kind is fixed when the route is set up, while the key is read on each request. A look-up
 * that yields null or undefined turns into a refusal.
 */
const lookUp = (kind: Invitation['kind']) => (ask: Ask) =>
  invitationFor(ask.me, kind, textOf(ask.params.key)) ?? refuse('邀请码已失效，请联系管理员重新生成')

/** The number of a card as bars, in an SVG picture. */
function barsOf(number: string): string {
  // JsBarcode writes its result into `encodings` when it is given a plain object, so no canvas or
  // DOM is needed on the server.
  const drawn: { encodings?: { data: string }[] } = {}
  drawBars(drawn, number, { format: 'CODE128' })
  const bars = drawn.encodings?.[0]?.data ?? ''
  // Each "1" becomes a stroke one unit wide and each "0" a gap: "1101" draws at x = 12, 13 and 15.
  // The offset of 12 leaves a blank margin on the left, and the 24 added to the width leaves the
  // same on the right, which scanners need.
  const lines = [...bars].map((bar, at) => (bar === '1' ? `M${at + 12} 8v52` : '')).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${(bars.length + 24) * 3}" height="216" viewBox="0 0 ${bars.length + 24} 72">
  <path fill="#fff" d="M0 0h999v72H0z" /><path d="${lines}" transform="translate(.5)" stroke="#000" />
  <text x="50%" y="69" font-size="8" text-anchor="middle">${number}</text>
</svg>`
}

const cardFigures = () =>
  trafficCards.map(({ number, holder }) => {
    // Base64 keeps the quotes and the `#` of the SVG from ending the attribute or the URL early.
    const picture = `data:image/svg+xml;base64,${Buffer.from(barsOf(number)).toString('base64')}`
    return `
  <figure>
    <img src="${picture}" alt="" />
    <figcaption><b>流量卡</b><br />${holder ? '已绑定' : '未绑定'}</figcaption>
  </figure>`
  })

/** The codes as pictures: to scan from another screen, or to save and choose from the album. */
async function codesPage(origin: string): Promise<string> {
  // The drawings run side by side; Promise.all gives them back in the order of sampleCodes, and
  // the cards follow.
  const figures = sampleCodes(origin).map(async ({ name, about, text }) => {
    const picture = await QRCode.toDataURL(text, { width: 480, margin: 3 })
    return `
  <figure>
    <a href="${picture}" download="${name}.png"><img src="${picture}" alt="" /></a>
    <figcaption><b>${name}</b><br />${about}</figcaption>
  </figure>`
  })
  return `<!doctype html>
<html lang="zh-Hans">
<meta charset="utf-8" />
<meta name="viewport" content="width=device-width" />
<title>示例二维码</title>
<style>
  body { max-width: 1100px; padding: 16px; margin: auto; font: 16px/1.5 system-ui, sans-serif; color: #17202c }
  main { display: grid; grid-template-columns: repeat(auto-fill, minmax(220px, 1fr)); gap: 24px }
  figure { margin: 0; text-align: center }
  img { width: 100% }
</style>
<h1>示例二维码</h1>
<p>用另一台手机扫描；或点图片下载，再在扫码时从相册选择。</p>
<main>${[...(await Promise.all(figures)), ...cardFigures()].join('')}</main>
</html>`
}

export default answers({
  'GET /app-api/project-company/qrcodeCompany/:key': lookUp('company'),
  'GET /app-api/project-company/qrcodeInfo/:key': lookUp('project'),
  'GET /app-api/project-company/quickMarkInfo/:key': lookUp('quickMark'),

  'GET /sample/codes': async ({ origin }) => file('text/html; charset=utf-8', await codesPage(origin)),
})
