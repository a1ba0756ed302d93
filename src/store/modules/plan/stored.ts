import { personal } from '@/session'
import { onEraEnd } from './calls/era'
import type { PlanParameter } from './plans/types'
import type { Id } from './records'
import { planParameters, state } from './state'

/* What a person's next run of the app finds again. It is read first of all, or the first change would lose it. */

const list = <T>(key: string): readonly T[] => {
  const stored = personal.get(key)
  return Array.isArray(stored) ? (stored as T[]) : []
}

list<PlanParameter>('cachePlanParameter').forEach(planParameters.set)
state.cacheTaskBrowse = list('cacheTaskBrowse')
state.cacheEmojis = list('cacheEmojis')

onEraEnd((over) => {
  if (over === 'person') personal.remove('cachePlanParameter', 'cacheTaskBrowse', 'cacheEmojis')
})

export const keepPlanParameters = () => personal.set('cachePlanParameter', planParameters.list.value)

/** Puts a task first among those that the person has looked at. */
export function saveTaskBrowse(taskId: Id) {
  const others = state.cacheTaskBrowse.filter(({ id }) => id !== Number(taskId))
  state.cacheTaskBrowse = [{ id: Number(taskId), userId: state.userId }, ...others].slice(0, 200)
  personal.set('cacheTaskBrowse', state.cacheTaskBrowse)
}

/** Puts a reaction first among the three that the person used last. */
export function saveEmoji(symbol: string) {
  state.cacheEmojis = [symbol, ...state.cacheEmojis.filter((other) => other !== symbol)].slice(0, 3)
  personal.set('cacheEmojis', state.cacheEmojis)
}
