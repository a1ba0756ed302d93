/** A record of a server's reply, not a list and not a text. */
export const isJson = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]'

/** Two values that would be sent alike. */
export const isSame = (one: unknown, other: unknown) =>
  one === other || JSON.stringify(one) === JSON.stringify(other)

/** Servers may sign the addresses of files anew at each reading: a value to be compared has none of that. */
export const unsigned = (value: unknown): unknown =>
  JSON.parse(JSON.stringify(value ?? ''), (_key, part: unknown) =>
    typeof part === 'string' ? part.replace(/(https?:\/\/[^\s"'<>?]+)\?[^\s"'<>]*/g, '$1') : part,
  )

export const cloneJSON = <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T

/** How long a text may get. The limit is for those who type: what is longer already stays whole. */
export const roomFor = (text: unknown, limit: number | string = Infinity) =>
  Math.max(Number(limit), [...String(text ?? '')].length)

const folded = (exact: boolean, text: unknown) => (exact ? String(text) : String(text).toLowerCase())

/** The text holds the part; letter case doesn't count unless `exact`. */
export const strExists = (text: unknown, part: unknown, exact = false): boolean =>
  folded(exact, text).includes(folded(exact, part))

/** Nothing uses this yet, nor the two below. The text begins with the part; letter case doesn't count unless `exact`. */
export const leftExists = (text: unknown, part: unknown, exact = false): boolean =>
  folded(exact, text).startsWith(folded(exact, part))

/** The text ends with the part; letter case doesn't count unless `exact`. */
export const rightExists = (text: unknown, part: unknown, exact = false): boolean =>
  folded(exact, text).endsWith(folded(exact, part))

/** The value as a number, 0 for what is none. */
export const runNum = (value: unknown): number => Number(value) || 0

/** A whole number between the two, both included. */
export const randNum = (min: number, max: number): number => Math.round(min + Math.random() * (max - min))

// Without the zero, which reads like the letter.
const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz123456789'

const drawnFrom = (signs: string, length: number): string =>
  Array.from({ length }, () => signs[Math.floor(Math.random() * signs.length)]).join('')

export const randomString = (length = 32): string => drawnFrom(letters, length)

/** An id that nobody reads: as many letters and digits as asked for. */
export const generateUniqueId = (length: number): string => drawnFrom(`${letters}0`, length)

const units = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB']

export function bytesToSize(bytes: number): string {
  const power = Math.floor(Math.log(bytes) / Math.log(1024))
  return units[power] ? `${(bytes / 1024 ** power).toFixed(2)} ${units[power]}` : '0 B'
}

/** Fits a size into a box and keeps its proportions; nothing grows. */
export function scaleToScale(width: number, height: number, maxWidth: number, maxHeight: number) {
  if (!(width > 0 && height > 0)) return { width, height }
  const scale = Math.min(1, maxWidth / width, maxHeight / height)
  return { width: Math.trunc(width * scale), height: Math.trunc(height * scale) }
}

/** People in a few words, however many they are: 林晓等12人. */
export const namesOf = ([first = '', ...others]: readonly string[]): string =>
  first + (others.length ? `等${others.length + 1}人` : '')

/** By the ending of a file's name. */
export const isPicture = (name = ''): boolean => /\.(bmp|jpe?g|png|gif|svg|webp)$/i.test(name)

/** The whole name of a file; a folder has no `ext`. */
export const getFileName = ({ name = '', ext = '' }: { name?: string; ext?: string | null }): string =>
  ext ? `${name}.${ext}` : name
