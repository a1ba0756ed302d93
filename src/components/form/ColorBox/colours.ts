/* Colours as forms write them: "#f44236", "rgba(244,66,54,0.5)", "hsl(4,90%,58%)". */

/** Red, green and blue up to 255, the opacity up to 1. */
export interface Rgba {
  r: number
  g: number
  b: number
  a: number
}

/** The hue in degrees, saturation and brightness in per cent: how a colour is chosen. */
export interface Hsb {
  h: number
  s: number
  b: number
}

const extent = ({ r, g, b }: Rgba) => {
  const [least, most] = [Math.min(r, g, b), Math.max(r, g, b)]
  return { least, most, spread: most - least }
}

function hueOf(colour: Rgba): number {
  const { most, spread } = extent(colour)
  const { r, g, b } = colour
  if (!spread) return 0
  const sixth = most === r ? (g - b) / spread : most === g ? 2 + (b - r) / spread : 4 + (r - g) / spread
  return ((sixth + 6) % 6) * 60
}

export function hsbOf(colour: Rgba): Hsb {
  const { most, spread } = extent(colour)
  return { h: hueOf(colour), s: most && (100 * spread) / most, b: (100 * most) / 255 }
}

export function rgbOf({ h, s, b }: Hsb, a = 1): Rgba {
  const top = Math.round((255 * b) / 100)
  const bottom = ((255 - Math.round((255 * s) / 100)) * top) / 255
  const hue = Math.round(h) % 360
  const step = ((hue % 60) * (top - bottom)) / 60
  const sixths = [
    [top, bottom + step, bottom],
    [top - step, top, bottom],
    [bottom, top, bottom + step],
    [bottom, top - step, top],
    [bottom + step, bottom, top],
    [top, bottom, top - step],
  ]
  const [red = 0, green = 0, blue = 0] = sixths[Math.floor(hue / 60)] ?? []
  return { r: Math.round(red), g: Math.round(green), b: Math.round(blue), a }
}

/** A colour from its three channels, each found by its place on the ring. */
const fromRing = (channel: (place: number) => number): Rgba => ({
  r: Math.round(255 * channel(0)),
  g: Math.round(255 * channel(2)),
  b: Math.round(255 * channel(1)),
  a: 1,
})

const fromHsv = ([h = 0, s = 0, v = 0]: number[]) =>
  fromRing((third) => {
    const place = ([5, 1, 3][third]! + h / 60) % 6
    return (v / 100) * (1 - (s / 100) * Math.max(0, Math.min(place, 4 - place, 1)))
  })

const fromHsl = ([h = 0, s = 0, l = 0]: number[]) =>
  fromRing((third) => {
    const place = ([0, 4, 8][third]! + h / 30) % 12
    const reach = (s / 100) * Math.min(l / 100, 1 - l / 100)
    return l / 100 - reach * Math.max(-1, Math.min(place - 3, 9 - place, 1))
  })

/** None for a text that isn't a colour in this format. */
export function readColor(text: string, format = 'hex'): Rgba | undefined {
  const numbers = /\(([^)]*)\)/.exec(text)?.[1]?.split(',').map(Number.parseFloat)
  if (['rgb', 'rgba', 'hsv', 'hsl'].includes(format)) {
    if (!numbers || numbers.length < 3 || numbers.some(Number.isNaN)) return undefined
    if (format === 'hsv') return fromHsv(numbers)
    if (format === 'hsl') return fromHsl(numbers)
    const [r = 0, g = 0, b = 0, a = 1] = numbers
    return { r, g, b, a }
  }
  const [, digits = ''] = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(text) ?? []
  if (!digits) return undefined
  const pairs = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits
  const [r = 0, g = 0, b = 0] = (pairs.match(/../g) ?? []).map((pair) => Number.parseInt(pair, 16))
  return { r, g, b, a: 1 }
}

export function writeColor(colour: Rgba, format = 'hex'): string {
  const { r, g, b, a } = colour
  const { least, most, spread } = extent(colour)
  switch (format) {
    case 'rgb':
      return `rgb(${r},${g},${b})`
    case 'rgba':
      return `rgba(${r},${g},${b},${a})`
    case 'hsv': {
      const { h, s, b: v } = hsbOf(colour)
      return `hsv(${Math.floor(h)},${Math.floor(s)}%,${Math.floor(v)}%)`
    }
    case 'hsl': {
      const sum = most + least
      const s = spread && spread / (sum > 255 ? 510 - sum : sum)
      return `hsl(${Math.round(hueOf(colour))},${Math.round(100 * s)}%,${Math.round((100 * sum) / 510)}%)`
    }
    default:
      return `#${[r, g, b].map((channel) => channel.toString(16).padStart(2, '0')).join('')}`
  }
}

/** Colours that many people want. */
export const palette: readonly Rgba[] = [
  [244, 67, 54],
  [233, 30, 99],
  [156, 39, 176],
  [103, 58, 183],
  [63, 81, 181],
  [33, 150, 243],
  [3, 169, 244],
  [0, 188, 212],
  [0, 150, 136],
  [76, 175, 80],
  [139, 195, 74],
  [205, 220, 57],
  [255, 235, 59],
  [255, 193, 7],
  [255, 152, 0],
  [255, 87, 34],
  [121, 85, 72],
  [158, 158, 158],
  [0, 0, 0, 0.5],
  [0, 0, 0, 0],
].map(([r = 0, g = 0, b = 0, a = 1]) => ({ r, g, b, a }))
