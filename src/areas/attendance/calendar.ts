import dayjs from 'dayjs'
import { shallowRef, watch } from 'vue'

/** The month that a calendar shows and the day that is chosen in it: at first today, then the first of each month. */
export function useCalendar() {
  const month = shallowRef(dayjs().format('YYYY-MM'))
  const day = shallowRef(dayjs().format('YYYY-MM-DD'))
  watch(month, (shown) => (day.value = `${shown}-01`))
  return { month, day }
}
