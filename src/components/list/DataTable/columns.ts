export interface Column<T> {
  title: string
  /** What a cell says. */
  text?: (row: T, index: number) => string | number | null | undefined
  /** The slot that draws the cells in place of the text; with `-title` behind it, the one that draws the title. */
  name?: string
  /** In pixels, for text of the usual size; without one a column is as wide as its texts. */
  width?: number
  /** Stands below all rows. */
  total?: string | number
}

/** Chinese signs are as wide as they are high, and so is a × among them; others are a bit more than half of that. */
const lengthOf = (text: unknown) =>
  [...String(text ?? '')].reduce((sum, sign) => sum + (sign > '~' ? 1 : 0.62), 0)

const fontSize = 14
// With the line between the columns.
const padding = 26
const least = 64
/** The first column stays on the screen, and leaves room for another. */
const most = (place: number) => (place ? 240 : 150)

/** How wide the columns need to be, in pixels for text of the usual size. The first rows speak for all; what is longer than usual takes several lines. */
export const widthsOf = <T>(columns: readonly Column<T>[], rows: readonly T[]): number[] =>
  columns.map(({ title, text, width, total }, place) => {
    if (width !== undefined) return width
    const cells = text ? rows.slice(0, 50).map((row, index) => text(row, index)) : []
    const longest = Math.max(...[title, total, ...cells].map(lengthOf))
    return Math.min(most(place), Math.max(least, Math.ceil(longest * fontSize) + padding))
  })

/** Columns for a grid, which grow with the text. Where there is room left, they share it. */
export function gridOf(widths: readonly number[]): { columns: string; least: string } {
  const lengths = widths.map((width, place) => {
    const length = `${width / fontSize}em`
    // The first one stays in sight: it takes half of the screen at most, or what it always had.
    return place ? length : `min(${length}, max(${width}px, var(--column) / 2))`
  })
  return {
    columns: lengths.map((length, place) => `minmax(${length}, ${widths[place]}fr)`).join(' '),
    least: `calc(${lengths.join(' + ')})`,
  }
}
