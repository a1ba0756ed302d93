import type { Unsent } from '@/session'

const most = 14

/** Many forms are called 新增 or 详情: where they are seen says more. */
function nameOf({ words = '', seenIn }: Unsent<unknown>): string {
  const name = words.length > most ? `${words.slice(0, most)}…` : words
  return seenIn ? `${name}（${seenIn}）` : name
}

/** What is called the same stands once, with its number. */
function listed(things: readonly Unsent<unknown>[]): string {
  const counts = new Map<string, number>()
  for (const thing of things)
    counts.set(nameOf(thing), (counts.get(nameOf(thing)) ?? 0) + [thing.data].flat().length)
  return [...counts].map(([name, count]) => (count > 1 ? `${count}条${name}` : name)).join('、')
}

/** What somebody should know of before they end their login. */
export function tellUnsent(things: readonly Unsent<unknown>[]): string {
  const groups = [
    ['没有发出去，会丢失', things.filter(({ state }) => state === 'typed')],
    ['没有收到答复，可能已经成功', things.filter(({ state }) => state === 'unknown')],
  ] as const
  return groups
    .filter(([, all]) => all.length)
    .map(([title, all]) => `${title}：${listed(all)}`)
    .join('\n')
}
