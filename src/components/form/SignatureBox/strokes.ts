export type Dot = readonly [x: number, y: number]

/** The dots of a line, from where the finger came down to where it left. */
export type Stroke = readonly Dot[]

const rounded = (number: number) => Math.round(number * 10) / 10

/** The line through a stroke's dots, for the `d` of an SVG path. */
export const lineOf = (stroke: Stroke) =>
  ['M', ...(stroke[0] ?? []), ...stroke.flatMap((dot) => ['L', ...dot])].join(' ')

/**
 * The picture of a signature as a `data:` address. People write along the long side of their phone, from the top to the
 * bottom of the pad, so the picture is turned a quarter back.
 */
export function pictureOf(strokes: readonly Stroke[], width: number, height: number): string {
  const drawn = strokes.filter(({ length }) => length > 1)
  if (!drawn.length) return ''
  const paths = drawn.map((stroke) => {
    const turned = stroke.map(([x, y]): Dot => [rounded(y), rounded(width - x)])
    return `<path stroke-linejoin="round" stroke-linecap="round" stroke-width="3" stroke="rgb(0,0,0)" fill="none" d="${lineOf(turned)}"/>`
  })
  const document = [
    '<?xml version="1.0" encoding="UTF-8" standalone="no"?>',
    '<!DOCTYPE svg PUBLIC "-//W3C//DTD SVG 1.1//EN" "http://www.w3.org/Graphics/SVG/1.1/DTD/svg11.dtd">',
    `<svg xmlns="http://www.w3.org/2000/svg" version="1.1" width="${height}" height="${width}">${paths.join('\n')}</svg>`,
  ].join('')
  return `data:image/svg+xml;base64,${btoa(document)}`
}

/** Where a finger is on the pad. */
export const dotAt = (x: number, y: number): Dot => [rounded(x), rounded(y)]
