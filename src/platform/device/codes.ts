/** What a scan can be limited to. */
export type CodeKind = 'qr' | 'barcode'

// Not every browser has it, so no type description does.
interface CodeDetector {
  detect(source: CanvasImageSource): Promise<{ rawValue: string }[]>
}
declare const BarcodeDetector: {
  new (limits: { formats: string[] }): CodeDetector
  getSupportedFormats(): Promise<string[]>
}

const square = ['qr_code', 'aztec', 'data_matrix', 'pdf417']

/** The phone's own reader, where it has one for this kind. */
async function ownReader(kind?: CodeKind): Promise<CodeDetector | undefined> {
  if (!('BarcodeDetector' in window)) return undefined
  const known = await BarcodeDetector.getSupportedFormats().catch(() => [])
  const formats = known.filter((format) =>
    kind === 'qr' ? format === 'qr_code' : !kind || !square.includes(format),
  )
  const enough = kind === 'barcode' ? formats.length > 0 : formats.includes('qr_code')
  return enough ? new BarcodeDetector({ formats }) : undefined
}

const canvas = document.createElement('canvas')

interface Part {
  /** The longer side of what is read, at most. */
  side: number
  /** How much of the height is read, around the middle. */
  band?: number
  /** A quarter turn. */
  turned?: boolean
}

function draw(source: CanvasImageSource, width: number, height: number, { side, band = 1, turned }: Part) {
  const scale = Math.min(1, side / Math.max(width, height * band))
  const [across, down] = [Math.round(width * scale), Math.round(height * band * scale)]
  canvas.width = turned ? down : across
  canvas.height = turned ? across : down
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  if (turned) context.transform(0, 1, -1, 0, down, 0)
  context.drawImage(source, 0, (height * (1 - band)) / 2, width, height * band, 0, 0, across, down)
  return context.getImageData(0, 0, canvas.width, canvas.height)
}

export interface CodeReader {
  /** The text of the code in front of the camera, if there is one. */
  frame(video: HTMLVideoElement): Promise<string | undefined>
  /** The text of the code in a picture. */
  picture(file: Blob): Promise<string | undefined>
}

/** What reads codes of one kind, or of both. */
export async function codeReader(kind?: CodeKind): Promise<CodeReader> {
  const own = await ownReader(kind)
  const detect = async (source: CanvasImageSource) => {
    const found = await own?.detect(source).catch(() => undefined)
    return found?.[0]?.rawValue || undefined
  }
  // Both are heavy: a phone that reads by itself loads neither.
  const jsQR = own || kind === 'barcode' ? undefined : (await import('jsqr')).default
  const qr = jsQR && (({ data, width, height }: ImageData) => jsQR(data, width, height)?.data || undefined)
  const barcode = own || kind === 'qr' ? undefined : (await import('./barcodes')).readBarcode

  return {
    async frame(video) {
      if (own) return detect(video)
      const { videoWidth: width, videoHeight: height } = video
      // A barcode is fine and wide: it needs all points, but only of a strip.
      return (
        qr?.(draw(video, width, height, { side: 800 })) ??
        barcode?.(draw(video, width, height, { side: 1280, band: 0.3 }))
      )
    },
    async picture(file) {
      const picture = await createImageBitmap(file)
      const part = (which: Part) => draw(picture, picture.width, picture.height, which)
      try {
        const text = await detect(picture)
        if (text) return text
        // Small codes show at full size, noisy ones when the picture is made small.
        for (const side of [1000, 2400, 500]) {
          const found =
            qr?.(part({ side })) ?? barcode?.(part({ side })) ?? barcode?.(part({ side, turned: true }))
          if (found) return found
        }
        return undefined
      } finally {
        picture.close()
      }
    },
  }
}
