import { keepFile } from '../files'

interface Line {
  left: number
  top: number
  start: number
  end: number
}

/** The lines of a text as they stand on the screen. */
function linesOf(text: Text): Line[] {
  const lines: Line[] = []
  const range = document.createRange()
  for (let at = 0; at < text.data.length; at++) {
    range.setStart(text, at)
    range.setEnd(text, at + 1)
    const [box] = range.getClientRects()
    const line = lines.at(-1)
    if (box?.width && line?.top !== box.top)
      lines.push({ left: box.left, top: box.top, start: at, end: at + 1 })
    else if (line) line.end = at + 1
  }
  return lines
}

function write(pen: CanvasRenderingContext2D, text: Text) {
  const { color, fontFamily, fontSize, fontWeight } = getComputedStyle(text.parentElement!)
  pen.font = `${fontWeight} ${fontSize} ${fontFamily}`
  pen.fillStyle = color
  for (const { left, top, start, end } of linesOf(text)) {
    const words = text.data.slice(start, end).replace(/\s+/g, ' ')
    pen.fillText(words, left, top + pen.measureText(words).fontBoundingBoxAscent)
  }
}

/**
 * Draws a part of the page, sharp enough to print, and answers with its local path. It takes the ground, the texts and
 * the pictures.
 */
export async function pictureOf(element: HTMLElement): Promise<string> {
  const sharpness = 3
  const { left, top, width, height } = element.getBoundingClientRect()
  const canvas = document.createElement('canvas')
  canvas.width = width * sharpness
  canvas.height = height * sharpness
  const pen = canvas.getContext('2d')!
  pen.scale(sharpness, sharpness)
  pen.translate(-left, -top)
  pen.fillStyle = getComputedStyle(element).backgroundColor
  pen.fillRect(left, top, width, height)
  for (const picture of element.querySelectorAll('img')) {
    await picture.decode()
    const place = picture.getBoundingClientRect()
    pen.drawImage(picture, place.left, place.top, place.width, place.height)
  }
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) write(pen, texts.currentNode as Text)
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
  if (!file) throw new Error('图片生成失败')
  return keepFile(file)
}
