/* What forms of the office write and read: times by pattern, amounts in words, sizes, and queries in Base64. */
import type { Parameter } from './api/formConf'

/** The formats that fields have, as `toDate` writes them. */
const patterns = [
  'yyyy',
  'yyyy-MM',
  'yyyy-MM-dd',
  'yyyy-MM-dd HH:mm',
  'yyyy-MM-dd HH:mm:ss',
  'HH:mm:ss',
  'HH:mm',
]

/** The pattern of a field's format, whose years and days may be written in capitals. None for an unknown one. */
export const handelFormat = (name = '') =>
  patterns.find((pattern) => pattern === name.replaceAll('Y', 'y').replaceAll('D', 'd'))

function momentOf(value: string | number | Date): Date {
  if (typeof value !== 'string') return new Date(value)
  const [, stamp] = /\/Date\((-?\d+)/.exec(value) ?? []
  // Only with slashes do all phones read it as local time.
  return new Date(stamp ? Number(stamp) : value.replaceAll('-', '/').replace('T', ' ').replace(/\..*/, ''))
}

/** A time by a pattern of y, M, d, H or h, m, s, q (the quarter) and S; two letters give two digits. */
export function toDate(value?: string | number | Date | null, pattern?: string): string {
  if (!value) return ''
  const date = momentOf(value)
  const parts = {
    M: date.getMonth() + 1,
    d: date.getDate(),
    h: date.getHours(),
    H: date.getHours(),
    m: date.getMinutes(),
    s: date.getSeconds(),
    q: Math.floor(date.getMonth() / 3) + 1,
    S: date.getMilliseconds(),
  }
  let text = (pattern || 'yyyy-MM-dd HH:mm:ss').replace(/y+/, (run) =>
    String(date.getFullYear()).slice(-run.length),
  )
  for (const [letter, part] of Object.entries(parts))
    text = text.replace(new RegExp(letter === 'S' ? letter : `${letter}+`), (run) =>
      run.length > 1 ? String(part).padStart(2, '0') : String(part),
    )
  return text
}

const sizes: [from: number, unit: string][] = [
  [1024 ** 3, 'GB'],
  [1024 ** 2, 'MB'],
  [1024, 'KB'],
  [1, '字节'],
]

/** 1536 as "1.50 KB". */
export function toFileSize(bytes?: number | null): string {
  const [from, unit] = sizes.find(([from]) => (bytes ?? 0) >= from) ?? []
  return from && bytes ? `${(bytes / from).toFixed(2)} ${unit}` : ''
}

const digits = '零壹贰叁肆伍陆柒捌玖'
const places = ['', '拾', '佰', '仟']
const groups = ['', '万', '亿', '兆']
const fractions = ['角', '分', '厘', '毫']

/** An amount in capitals, as it stands on a cheque: 12.3 as "壹拾贰元叁角". */
export function getAmountChinese(value?: string | number | null): string {
  const text = String(value ?? '').trim()
  if (!text) return ''
  if (/[a-z]/i.test(text)) return '数字较大溢出'
  const amount = Number(text)
  if (Number.isNaN(amount)) return ''
  if (amount === 0) return '零元整'

  const [whole = '', decimals = ''] = text.replace(/^[-+]/, '').split('.')
  const integer = whole.replace(/^0+/, '')
  if (integer.length > 15) return '数字较大溢出'
  let words = amount < 0 ? '负数' : ''
  let zeros = 0
  for (const [index, digit] of [...integer].entries()) {
    const place = integer.length - index - 1
    if (digit === '0') zeros++
    else {
      if (zeros && place % 4 !== 3) words += digits[0]
      zeros = 0
      words += digits[Number(digit)]! + places[place % 4]
    }
    if (place % 4 === 0 && zeros < 4) words += groups[place / 4]
  }
  if (integer) words += '元'
  if (!Number(decimals)) return `${words}整`
  for (const [index, unit] of fractions.entries()) {
    const digit = Number(decimals[index] ?? 0)
    if (digit) words += digits[digit]! + unit
  }
  return words
}

/** Text as Base64 of its UTF-8, ready for an address unless told otherwise. */
export const base64 = {
  encode(text: string, escape = true): string {
    const bytes = new TextEncoder().encode(text)
    const encoded = btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
    return escape ? encodeURIComponent(encoded) : encoded
  },
  decode(text: string, unescape = true): string {
    const bytes = atob(unescape ? decodeURIComponent(text) : text)
    return new TextDecoder().decode(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0)))
  },
}

/**
 * The parameters of a data interface, filled from a record. `valueOf` reads a field elsewhere, such as in a table's row.
 */
export function getParamList(
  list: readonly Parameter[] | null | undefined,
  record?: Readonly<Record<string, unknown>>,
  valueOf = (field: string) => record?.[field],
): Parameter[] {
  return (list ?? []).map((parameter) => {
    const { sourceType, relationField = '' } = parameter
    if (sourceType === 1 && record) return { ...parameter, defaultValue: valueOf(relationField) ?? '' }
    if (sourceType === 4 && relationField === '@formId')
      return { ...parameter, defaultValue: record?.id ?? '' }
    return parameter
  })
}
