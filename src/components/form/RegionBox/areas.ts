import { loginTurn } from '@/session'
import { area, country, type Area } from '@/utils/api/areas'

/** Areas don't change while the app runs, and every region box asks for the same few lists. */
const lists = new Map<string, Promise<Area[]>>()
// What the last person asked for may never come.
loginTurn.on(() => lists.clear())

export function areasBelow(code: string): Promise<Area[]> {
  const known = lists.get(code)
  if (known) return known
  const asked = area({ parentId: code }).then(({ data }) => data ?? [])
  lists.set(code, asked)
  asked.catch(() => lists.delete(code))
  return asked
}

/** The names of a region that is given by its codes, from the province down. */
export async function namesOf(codes: readonly string[]): Promise<string[]> {
  const levels = await Promise.all([country, ...codes.slice(0, -1)].map(areasBelow))
  return codes.map(
    (code, level) => levels[level]?.find(({ areaCode }) => areaCode === code)?.areaName ?? code,
  )
}
