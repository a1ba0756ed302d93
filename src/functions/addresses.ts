import { planURL } from '@/settings'

/** An address below the plan server; a path from the root or a full address stays as it is. */
export const mainUrl = (path = ''): string =>
  /^(\/|(https?|ftp):\/\/)/i.test(path) ? path : `${planURL}/${path}`

/** An address of the plan server's API: `apiUrl('file/content?id=5')`, or `apiUrl('../')` for the root. */
export const apiUrl = (path: string): string =>
  mainUrl(path) === path ? path : new URL(path, `${planURL}/api/`).href

/** Stands for the plan server's root in stored texts, so that they outlive a change of its address. */
const placeholder = '{{RemoteURL}}'

/** Every text of the value, however deep, with the plan server's address filled in. */
export function formatMsgBasic<T>(value: T): T {
  const filled = (part: unknown): unknown => {
    if (typeof part === 'string') return part.replaceAll(placeholder, mainUrl())
    if (Array.isArray(part)) return part.map(filled)
    if (typeof part !== 'object' || part === null) return part
    return Object.fromEntries(Object.entries(part).map(([key, entry]) => [key, filled(entry)]))
  }
  return filled(value) as T
}

/** The address with these parameters; those of the same names are replaced. */
export function urlAddParams(address: string, parameters: Record<string, string | number>): string {
  const [path = '', query = ''] = address.split(/\?(.*)/s)
  const names = Object.keys(parameters).map((name) => `${encodeURIComponent(name)}=`)
  const kept = query.split(/[&;]/).filter((part) => part && !names.some((name) => part.startsWith(name)))
  const added = Object.entries(parameters).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  const all = [...kept, ...added].join('&')
  return all ? `${path}?${all}` : path
}

/** The full picture of a thumbnail. */
export const thumbRestore = (address: string): string =>
  address.replace(/_thumb\.jpg$/i, '').replace(/_thumb\.png$/i, '')
