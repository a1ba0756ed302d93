import { keepFile } from '../files'

/** Draws a part of the page into a picture, sharp enough to print, and answers with its local path. */
export async function pictureOf(element: HTMLElement): Promise<string> {
  const { toBlob } = await import('html-to-image')
  // Its distance from others would push it out of the picture.
  const blob = await toBlob(element, { pixelRatio: 3, style: { margin: '0' } })
  if (!blob) throw new Error('图片生成失败')
  return keepFile(blob)
}
