import { reachable } from './reachable'

/** Signs that turn the direction of writing: with one, "表<>xcod.apk" is shown as "表apk.docx". */
const turns = /[\u200E\u200F\u202A-\u202E\u2066-\u2069]/g
/** Signs without ink. Many of them push the end of "表.docx      .apk" out of sight. */
const blanks = /[\s\u00AD\u115F\u1160\u200B-\u200D\u2060\u2800\u3164\uFFA0]{2,}/g

/** Whether any of these is there, or written as a mark: most replies have none. Plain blanks show as one anyway. */
const mayDeceive =
  /[\u00A0\u00AD\u115F\u1160\u2000-\u200F\u2028-\u202F\u205F-\u206F\u2800\u3000\u3164\uFEFF\uFFA0]|\\u(00a|11[56]|20[0-6]|[23][08]00|3164|feff|ffa0)/i

/** Reads what a server tells. A name comes as it will be seen, and an address as the phone can use it. */
export const readBody = (text: string): unknown => read(reachable(text))

/** Records hold the names of others in a text of their own. */
function read(text: string): unknown {
  const honest = (key: string, value: unknown) => {
    if (typeof value !== 'string' || !mayDeceive.test(value)) return value
    if (/name$/i.test(key)) return value.replace(turns, '').replace(blanks, ' ')
    const inner = /^\s*[[{]/.test(value) ? read(value) : value
    return typeof inner === 'string' ? value : JSON.stringify(inner)
  }
  try {
    return JSON.parse(text, mayDeceive.test(text) ? honest : undefined)
  } catch {
    return text
  }
}
