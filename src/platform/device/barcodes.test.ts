/*
 * Draws an EAN-8 barcode as pixels and reads it back through `readBarcode`, once with a right
 * check digit and once with a wrong one.
 */
import { expect, test } from 'vitest'
import { readBarcode } from './barcodes'

const digits = [
  '0001101',
  '0011001',
  '0010011',
  '0111101',
  '0100011',
  '0110001',
  '0101111',
  '0111011',
  '0110111',
  '0001011',
]
const inverse = (bits: string) => bits.replace(/./g, (bit) => String(1 - Number(bit)))

/** A picture of eight digits as they stand on small goods, on something dark. */
function draw(number: string, bar = 3): ImageData {
  const part = (text: string, change: (bits: string) => string) =>
    [...text].map((digit) => change(digits[Number(digit)]!)).join('')
  const code = `101${part(number.slice(0, 4), String)}01010${part(number.slice(4), inverse)}101`
  const quiet = '0'.repeat(12)
  // Dark bars stand outside both quiet zones, so the reader must get past them to find the code.
  // With 98 modules of 3 pixels, a row is 294 wide.
  const row = [...`1101${quiet}${code}${quiet}111`].flatMap((bit) =>
    Array<number>(bar).fill(bit === '1' ? 20 : 235),
  )
  const height = 40
  const data = new Uint8ClampedArray(row.length * height * 4)
  for (let at = 0; at < row.length * height; at++) data.fill(row[at % row.length]!, at * 4, at * 4 + 4)
  return { data, width: row.length, height, colorSpace: 'srgb' } as ImageData
}

test('a barcode is read from a picture, and none where there is none', () => {
  expect(readBarcode(draw('96385074'))).toBe('96385074')
  // The check digit for 9638507 is 4, so 5 makes the code invalid.
  expect(readBarcode(draw('96385075'))).toBeUndefined()
})
