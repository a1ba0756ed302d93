import { shallowRef } from 'vue'
import { onShow } from '@/platform/pages'
import { reqAlarmCate } from '@/utils/api/alarms'

/** The categories of alarms as choices, with one for all. They hardly ever change, so they serve the whole run. */
export const alarmTypesCache = shallowRef<readonly { text: string; value: string }[]>([])

async function fetchAlarmTypes(): Promise<void> {
  if (alarmTypesCache.value.length) return
  try {
    const found = (await reqAlarmCate()).data ?? []
    alarmTypesCache.value = [
      { text: '全部', value: '' },
      ...found.map(({ key, value }) => ({ text: value, value: key })),
    ]
  } catch (failure) {
    // The alarms stand without them, and the next page asks again.
    console.warn('获取报警类型字典失败:', failure)
  }
}

/** For a page with alarms: asks for their categories whenever it shows and there are none yet. */
export function useCategories() {
  onShow(fetchAlarmTypes)
  return alarmTypesCache
}
