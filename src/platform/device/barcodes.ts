/* Reads barcodes on phones that can't do it themselves. */
import BinaryBitmap from '@zxing/library/esm/core/BinaryBitmap'
import GlobalHistogramBinarizer from '@zxing/library/esm/core/common/GlobalHistogramBinarizer'
import MultiFormatOneDReader from '@zxing/library/esm/core/oned/MultiFormatOneDReader'
import RGBLuminanceSource from '@zxing/library/esm/core/RGBLuminanceSource'

const reader = new MultiFormatOneDReader()

/** The text of the barcode that crosses the middle of a picture from left to right. */
export function readBarcode({ data, width, height }: ImageData): string | undefined {
  const grey = new Uint8ClampedArray(width * height)
  for (let at = 0; at < grey.length; at++)
    grey[at] = (data[4 * at]! + 2 * data[4 * at + 1]! + data[4 * at + 2]!) / 4
  const picture = new BinaryBitmap(new GlobalHistogramBinarizer(new RGBLuminanceSource(grey, width, height)))
  try {
    return reader.decode(picture).getText()
  } catch {
    // It throws whenever it finds none.
    return undefined
  }
}
