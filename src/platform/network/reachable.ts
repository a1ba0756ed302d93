import { reached } from '@/settings'

/** Finds an address, and that of its websockets, also in a record within a record: `http:\/\/` is one too. */
function anywhere(address: string): RegExp {
  const pattern = address
    .replace(/\/$/, '')
    .replace(/[.?+]/g, '\\$&')
    .replace(/^http/, '(http|ws)')
    .replaceAll('/', '\\\\*/')
  return new RegExp(`${pattern}(?![\\w.:-])`, 'g')
}

const moved = [...reached].map(([own, url]) => [anywhere(own), url] as const)

/** What servers name by addresses of their own, by those that the phone can use. */
export const reachable = (text: string): string =>
  moved.reduce(
    (all, [own, url]) => all.replace(own, (_, scheme: string) => url.replace('http', scheme)),
    text,
  )
