import { expect, test } from 'vitest'
import { hsbOf, palette, readColor, rgbOf, writeColor } from './colours'

/** As it leaves the sheet, where it is turned into hue and brightness once. */
const picked = (colour: (typeof palette)[number], format?: string) =>
  writeColor(rgbOf(hsbOf(colour), colour.a), format)

test('what is picked from the palette is written in the format', () => {
  expect([0, 1, 14].map((place) => picked(palette[place]!))).toEqual(['#f44236', '#e91e62', '#ff9900'])
  expect(palette.slice(-2).map((colour) => picked(colour, 'rgba'))).toEqual([
    'rgba(0,0,0,0.5)',
    'rgba(0,0,0,0)',
  ])
})

test.each([
  [{ r: 244, g: 66, b: 54, a: 1 }, '#f44236', 'hsv(3,77%,95%)', 'hsl(4,90%,58%)'],
  [{ r: 158, g: 158, b: 158, a: 1 }, '#9e9e9e', 'hsv(0,0%,61%)', 'hsl(0,0%,62%)'],
])('%o is %s, %s and %s', (colour, hex, hsv, hsl) =>
  expect(['hex', 'hsv', 'hsl'].map((format) => writeColor(colour, format))).toEqual([hex, hsv, hsl]),
)

test.each([
  ['#abc', 'hex', [170, 187, 204]],
  ['hsl(0,0%,50%)', 'hsl', [128, 128, 128]],
  ['hsl(210,50%,40%)', 'hsl', [51, 102, 153]],
  ['hsv(210,67%,60%)', 'hsv', [50, 102, 153]],
  ['hsv(360,100%,100%)', 'hsv', [255, 0, 0]],
  ['rgb(1,2,3)', 'hex', undefined],
  ['red', 'rgb', undefined],
])('%s in the format %s is read as %j', (text, format, channels) => {
  const colour = readColor(text, format)
  expect(colour && [colour.r, colour.g, colour.b]).toEqual(channels)
})
