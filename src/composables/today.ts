import dayjs from 'dayjs'
import { computed, shallowRef, type Ref, type WritableComputedRef } from 'vue'
import { isInPage, onShow } from '@/platform/pages'

const now = () => dayjs().format('YYYY-MM-DD')

/** Today ("2026-05-01"), also on a page that stays open overnight: it moves on when the page shows again. */
export function useToday(): Readonly<Ref<string>> {
  const today = shallowRef(now())
  if (isInPage()) onShow(() => (today.value = now()))
  return today
}

/** What a page shows of today, and tomorrow of tomorrow, until somebody chooses other days. */
export function useUntilChosen<T>(of: (today: string) => T): WritableComputedRef<T> {
  const today = useToday()
  const chosen = shallowRef<T>()
  return computed({ get: () => chosen.value ?? of(today.value), set: (days) => (chosen.value = days) })
}

export const useDay = () => useUntilChosen((today) => today)
