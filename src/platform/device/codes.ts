import jsQR from 'jsqr'

// Not every browser has it, so no type description does.
interface CodeDetector {
  detect(source: CanvasImageSource): Promise<{ rawValue: string }[]>
}
declare const BarcodeDetector: {
  new (): CodeDetector
  getSupportedFormats(): Promise<string[]>
}

/** The phone's own reader knows barcodes too. */
const ownReader = (async () => {
  const formats = 'BarcodeDetector' in window ? await BarcodeDetector.getSupportedFormats() : []
  return formats.includes('qr_code') ? new BarcodeDetector() : undefined
})().catch(() => undefined)

const canvas = document.createElement('canvas')

function readAt(source: CanvasImageSource, width: number, height: number, side: number) {
  const scale = Math.min(1, side / Math.max(width, height))
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(source, 0, 0, canvas.width, canvas.height)
  const { data } = context.getImageData(0, 0, canvas.width, canvas.height)
  return jsQR(data, canvas.width, canvas.height)?.data || undefined
}

async function readBy(reader: CodeDetector | undefined, source: CanvasImageSource) {
  const found = await reader?.detect(source).catch(() => undefined)
  return found?.[0]?.rawValue || undefined
}

/** The text of the code in front of the camera, if there is one. */
export async function readFrame(video: HTMLVideoElement): Promise<string | undefined> {
  const reader = await ownReader
  return reader ? readBy(reader, video) : readAt(video, video.videoWidth, video.videoHeight, 800)
}

/** The text of the code in a picture. Small codes show at full size, noisy ones when it is made small. */
export async function readPicture(file: Blob): Promise<string | undefined> {
  const picture = await createImageBitmap(file)
  try {
    const own = await readBy(await ownReader, picture)
    if (own) return own
    for (const side of [1000, 2400, 500]) {
      const text = readAt(picture, picture.width, picture.height, side)
      if (text) return text
    }
    return undefined
  } finally {
    picture.close()
  }
}
