import type * as calls from '@/store/modules/plan/api/users'
import { answers, channels as websockets, type ReplyTo } from '../answers.ts'
import { planSocket } from '../planSocket.ts'

/** What the whole plan server shares; messages, plans and tasks have files of their own. */
export default answers({
  'POST /api/system/setting': (): ReplyTo<typeof calls.systemSettings> => ({
    /** In megabytes. */
    file_upload_limit: 200,
    task_default_time: ['08:00', '18:00'],
  }),
})

export const channels = websockets({ '/ws': planSocket })
