/** Signs that turn the direction of writing: with one, "表<>xcod.apk" is shown as "表apk.docx". */
const turns = /[\u200E\u200F\u202A-\u202E\u2066-\u2069]/g
const mayTurn = /[\u200E\u200F\u202A-\u202E\u2066-\u2069]|\\u20[0-6]/i

/** Reads what a server tells. A name comes as it will be seen; records hold theirs in a text of their own. */
export function readBody(text: string): unknown {
  const honest = (key: string, value: unknown) => {
    if (typeof value !== 'string' || !mayTurn.test(value)) return value
    if (/name$/i.test(key)) return value.replace(turns, '')
    const inner = /^\s*[[{]/.test(value) ? readBody(value) : value
    return typeof inner === 'string' ? value : JSON.stringify(inner)
  }
  try {
    return JSON.parse(text, mayTurn.test(text) ? honest : undefined)
  } catch {
    return text
  }
}
