import { computed } from 'vue'
import { useDay } from '@/composables/today'

/** The month that a calendar shows and the day that is chosen in it: at first today, then the first of each month. */
export function useCalendar() {
  const day = useDay()
  const month = computed({
    get: () => day.value.slice(0, 7),
    set: (shown) => {
      if (shown !== month.value) day.value = `${shown}-01`
    },
  })
  return { month, day }
}
