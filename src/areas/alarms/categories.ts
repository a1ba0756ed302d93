import { shallowRef } from 'vue'
import { useFresh } from '@/composables/fresh'
import { reqAlarmCate } from '@/utils/api/alarms'

/** The categories of alarms as choices, with one for all. They hardly ever change, so they serve the whole run. */
export const alarmTypesCache = shallowRef<readonly { text: string; value: string }[]>([])

async function fetchAlarmTypes(): Promise<void> {
  if (alarmTypesCache.value.length) return
  const found = (await reqAlarmCate()).data ?? []
  alarmTypesCache.value = [
    { text: '全部', value: '' },
    ...found.map(({ key, value }) => ({ text: value, value: key })),
  ]
}

/** For a page with alarms. They stand without their categories, which are asked for until there are some. */
export function useCategories() {
  useFresh(fetchAlarmTypes)
  return alarmTypesCache
}
