import { reactive } from 'vue'
import { usePagedList } from '@/composables/pagedList'
import { daysFor } from '@/functions/dates'
import { readJson, usePage } from '@/platform/pages'
import { reqCarType, type CaptureRecordQuery, type CaptureSnapshot } from '@/utils/api/entrances'
import type { Records } from '@/utils/api/paging'

/** The kinds of vehicles as choices, with one for all. */
export const vehicleTypes = async () => [
  { text: '全部', value: '' },
  ...((await reqCarType()).data ?? []).map((type) => ({ text: type, value: type })),
]

/** What was captured, as `<CapturedPicture>` takes it. */
export const pictureOf = ({ img, plateNo, dateTime }: CaptureSnapshot) => ({
  src: img,
  title: plateNo,
  text: dateTime && `${dateTime}抓拍`,
})

export interface CaptureChoice {
  plateNo: string
  vehicleType: string
  days: readonly string[]
}

/** What the entrances recorded, with what it can be narrowed by. It begins with the days that were chosen before. */
export function useCaptures<T>(load: (query: CaptureRecordQuery) => Promise<{ data: Records<T> }>) {
  const days = readJson<string[]>(usePage().query.days) ?? []
  const filter = reactive<CaptureChoice>({ plateNo: '', vehicleType: '', days })
  const list = usePagedList(
    ({ number, size }) => {
      const { days, ...others } = filter
      return load({ current: number, size, ...others, ...daysFor.captures(days) })
    },
    { of: filter },
  )
  return { filter, list }
}
