export interface Crop {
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

/** Makes a photo light, upright and, if asked, of a given size. What can't be drawn stays as it is. */
export async function shrink(file: File, crop?: Crop): Promise<File> {
  const fits = !crop && !isHeic(file)
  if (fits && (file.size < small || file.type === 'image/gif')) return file
  const picture = await createImageBitmap(file).catch(() => undefined)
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
