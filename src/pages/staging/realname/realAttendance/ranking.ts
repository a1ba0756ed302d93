import type { within } from '@/areas/attendance/periods'
import { ofProject } from '@/areas/attendance/project'
import { usePagedList } from '@/composables/pagedList'
import type { attendanceNumber, daysApi } from '@/utils/api/realname'

/** People by what they have come to in some days. The filter begins the list anew. */
export const useRanking = <F extends { userName: string }>(
  call: typeof attendanceNumber | typeof daysApi,
  filter: F,
  daysIn: (filter: F) => ReturnType<typeof within>,
) =>
  usePagedList(
    async ({ number, size }) =>
      call({
        ...(await ofProject()),
        ...daysIn(filter),
        userName: filter.userName,
        current: number,
        size: String(size),
      }),
    { of: filter },
  )
