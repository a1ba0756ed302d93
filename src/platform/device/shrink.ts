import { mostPixels } from '../resting/large'

export interface Sides {
  width: number
  height: number
}

/** The long side that shows every line of a paper on a phone. */
const longest = 2048
/** Below this, drawing anew gains nothing. */
const small = 400 * 1024

export const toBlob = (canvas: HTMLCanvasElement, type: string) =>
  new Promise<Blob>((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('图片处理失败'))), type, 0.85),
  )

/** A kind of photo that most phones and browsers can't show. */
export const isHeic = ({ name, type }: File) => /hei[cf]/i.test(type) || /\.hei[cf]$/i.test(name)

/** The sides of a picture in pixels. It doesn't draw it: that can take more memory than there is. */
export const pictureSides = (source: string) =>
  new Promise<Sides>((resolve, reject) => {
    const picture = new Image()
    picture.onload = () => resolve({ width: picture.naturalWidth, height: picture.naturalHeight })
    picture.onerror = reject
    picture.src = source
  })

async function isLarge(file: File) {
  const source = URL.createObjectURL(file)
  const { width, height } = await pictureSides(source).catch(() => ({ width: 0, height: 0 }))
  URL.revokeObjectURL(source)
  return width * height > mostPixels
}

/**
 * Makes a photo light, upright and, if asked, of a given size. What can't be drawn stays as it is, unless it is so large
 * that no other phone could draw it either.
 */
export async function shrink(file: File, crop?: Sides): Promise<File> {
  const isTooLarge = await isLarge(file)
  const fits = !crop && !isHeic(file) && !isTooLarge
  if (fits && (file.size < small || file.type === 'image/gif')) return file
  const picture = await createImageBitmap(file).catch(() => undefined)
  if (!picture && isTooLarge) throw '这张图片太大，请换一张'
  if (!picture) return file
  const { width, height } = picture
  const scale = crop
    ? Math.max(crop.width / width, crop.height / height)
    : Math.min(1, longest / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = crop?.width ?? Math.round(width * scale)
  canvas.height = crop?.height ?? Math.round(height * scale)
  const context = canvas.getContext('2d')!
  // A drawing without a ground would turn black as a JPEG.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(
    picture,
    (canvas.width - width * scale) / 2,
    (canvas.height - height * scale) / 2,
    width * scale,
    height * scale,
  )
  picture.close()
  const blob = await toBlob(canvas, 'image/jpeg')
  if (fits && blob.size >= file.size) return file
  return new File([blob], file.name.replace(/\.\w+$/, '') + '.jpg', { type: 'image/jpeg' })
}
