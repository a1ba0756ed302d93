/** What a page receives from the page that opened it. */
export type Query = Record<string, string>

/** What may be handed to a page: texts and numbers as they are, records and lists as JSON. */
export type QueryInput = Record<string, unknown>

const textOf = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value))

/** Writes a query; absent values are left out. */
export function writeQuery(input: QueryInput): string {
  return Object.entries(input)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(textOf(value))}`)
    .join('&')
}

/** Menu paths and pushes come raw: what can't be decoded is handed over as it stands. */
function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Reads a query, decoding each value once. A plus stays a plus. */
export function readQuery(text: string): Query {
  const query: Query = {}
  for (const pair of text.split('&')) {
    if (!pair) continue
    const cut = pair.indexOf('=')
    const key = decode(cut < 0 ? pair : pair.slice(0, cut))
    query[key] = cut < 0 ? '' : decode(pair.slice(cut + 1))
  }
  return query
}

/** The value of a JSON text, such as a record handed over in a query; none when it is missing or no JSON. */
export function readJson<T>(text: string | undefined): T | undefined {
  if (!text) return undefined
  try {
    return JSON.parse(text) as T
  } catch {
    return undefined
  }
}
