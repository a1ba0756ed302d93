/* Reads barcodes on phones that can't do it themselves. */
import BarcodeFormat from '@zxing/library/esm/core/BarcodeFormat'
import BinaryBitmap from '@zxing/library/esm/core/BinaryBitmap'
import BitArray from '@zxing/library/esm/core/common/BitArray'
import DecodeHintType from '@zxing/library/esm/core/DecodeHintType'
import GlobalHistogramBinarizer from '@zxing/library/esm/core/common/GlobalHistogramBinarizer'
import MultiFormatOneDReader from '@zxing/library/esm/core/oned/MultiFormatOneDReader'
import RGBLuminanceSource from '@zxing/library/esm/core/RGBLuminanceSource'

/** Without RSS, which the reader also finds where there is none. */
const { CODE_128, CODE_39, CODE_93, EAN_13, EAN_8, ITF, UPC_A, UPC_E } = BarcodeFormat
const hints = new Map([
  [DecodeHintType.POSSIBLE_FORMATS, [CODE_128, CODE_39, CODE_93, EAN_13, EAN_8, ITF, UPC_A, UPC_E]],
])
const reader = new MultiFormatOneDReader(hints)

/** What throws has found nothing. */
function attempt<T>(find: () => T): T | undefined {
  try {
    return find()
  } catch {
    return undefined
  }
}

/** The reader finds a code only where the row begins with it, so it gets the row anew after each light gap. */
function textIn(row: BitArray): string | undefined {
  const width = row.getSize()
  let light = row.getNextSet(0)
  for (let start = light; start < width;) {
    const end = row.getNextUnset(start)
    if (light > 2 * (end - start)) {
      const text = attempt(() => reader.decodeRow(0, row, hints).getText())
      if (text) return text
    }
    for (let x = start; x < end; x++) row.flip(x)
    start = row.getNextSet(end)
    light = start - end
  }
  return undefined
}

/** The text of a barcode that lies across a picture, wherever it is. */
export function readBarcode({ data, width, height }: ImageData): string | undefined {
  const grey = new Uint8ClampedArray(width * height)
  for (let at = 0; at < grey.length; at++)
    grey[at] = (data[4 * at]! + 2 * data[4 * at + 1]! + data[4 * at + 2]!) / 4
  const picture = new BinaryBitmap(new GlobalHistogramBinarizer(new RGBLuminanceSource(grey, width, height)))
  // A code says the same in several lines; what looks like one by chance does not.
  const seen = new Set<string>()
  const step = Math.max(8, Math.ceil(height / 96))
  for (let y = step >> 1; y < height; y += step) {
    for (const upsideDown of [false, true]) {
      const row = attempt(() => picture.getBlackRow(y, new BitArray()))
      if (!row) break
      if (upsideDown) row.reverse()
      const text = textIn(row)
      if (text && seen.has(text)) return text
      if (text) seen.add(text)
    }
  }
  return undefined
}
