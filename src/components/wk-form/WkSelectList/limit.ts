import { one, several, type Choice } from '@/components/list/Tree/choices'

/** Up to so many can be chosen. One more takes the place of the one that was chosen before it. */
export function upTo(most: number): Choice {
  let latest: string | undefined
  return (chosen, path) => {
    const [id = ''] = one([], path)
    const next = several(chosen, path)
    if (!latest || !chosen.includes(latest)) latest = chosen[0]
    const leaves = next.length > most && latest !== id ? latest : undefined
    if (next.includes(id)) latest = id
    return next.filter((other) => other !== leaves)
  }
}
