/*
 * Draws two kinds of marks as SVG text: the contractor's round red stamps and people's signatures.
 * Each stamp in the list gets an icon path built from its id, and the drawing function looks up
 * that same id to find the text for the middle. Signatures share nothing with the stamps and come
 * out as base64 data URLs.
 */
import { firms } from './projects.ts'

/** The stamps of the contractor, which forms can carry. */
export const seals = [
  { id: 's1', fullName: '项目部章', inside: '项目部' },
  { id: 's2', fullName: '质量专用章', inside: '质量专用' },
  { id: 's3', fullName: '技术资料章', inside: '技术资料' },
].map((seal) => ({ ...seal, icon: `/sample/seals/${seal.id}.svg` }))

/**
 * The firm's name follows the arc `ring`, centred by the 50% offset together with the inherited
 * `text-anchor`. An id that is not in `seals` gives undefined.
 */
export function sealPicture(id: string): string | undefined {
  const seal = seals.find((one) => one.id === id)
  return (
    seal &&
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="400" height="400" fill="#d92d32" font-family="serif" text-anchor="middle">
  <circle cx="100" cy="100" r="92" fill="none" stroke="#d92d32" stroke-width="6" />
  <path id="ring" d="M34 118a70 70 0 1 1 132 0" fill="none" />
  <text font-size="21" font-weight="700"><textPath href="#ring" startOffset="50%">${firms.contractor.name}</textPath></text>
  <path d="M100 66l8 24h26l-21 15 8 25-21-15-21 15 8-25-21-15h26z" />
  <text x="100" y="162" font-size="20" font-weight="700">${seal.inside}</text>
</svg>`
  )
}

/**
 * Drawn for the 300 by 150 view box of `signatureOf`. Other people get `scrawl`, which needs ids
 * of digits only, as a letter would put NaN into the path.
 */
const legible =
  'M46 34c-4 30-8 58-24 82M46 36c20-6 42-6 56-2 4 26 4 52 2 74-2 8-8 8-16 4M58 58l32-4M56 76l36-4M74 44v46M62 96l24-2v16l-22 2zM132 44l44-8c-6 20-20 34-34 44M126 66l62-8M146 96l46-10M166 34c4 28 2 52-4 76M128 118c30-8 52-4 74 6M224 40h52l2 78-54 4zM236 62l30-4M238 82l28-2M252 54l2 48M234 102l36-4'

/** A scrawl, always the same for the same person. */
const scrawl = (id: string) =>
  [...id, ...id].reduce(
    (line, digit, at) =>
      `${line}c${6 + Number(digit)}-${30 + 7 * Number(digit)} ${22 - at}-10 ${24 - at} ${at % 2 ? -4 : 6}`,
    'M40 100',
  ) + 'l70-30'

/** How somebody signs, as the pad draws it. The project manager is the only one who can be read. */
export const signatureOf = (personId: string) =>
  `data:image/svg+xml;base64,${Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 150" width="300" height="150" fill="none" stroke="#000" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"><path d="${personId === '1001' ? legible : scrawl(personId)}" /></svg>`,
  ).toString('base64')}`
