import { answers, channels as websockets } from '../answers.ts'
import { planSocket } from '../planSocket.ts'

/** What the whole plan server shares; messages, plans and tasks have files of their own. */
export default answers({
  'POST /api/system/setting': () => ({
    /** In megabytes. */
    file_upload_limit: 200,
    task_default_time: ['08:00', '18:00'],
    start_home: 'close',
  }),
})

export const channels = websockets({ '/ws': planSocket })
