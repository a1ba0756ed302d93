import { computed, watchEffect } from 'vue'
import { secondsOf } from '@/functions/times'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { countFilter, dialogRows } from '@/store/modules/plan/dialogs/rows'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { receive } from '@/store/modules/plan/socket/frames'
import { dialogs, state } from '@/store/modules/plan/state'

const conversations = 500
const each = 10
const two = (number: number) => String(number).padStart(2, '0')
const timeOf = (id: number) =>
  `2026-03-${two(1 + (Math.floor(id / 86400) % 28))} ${two(Math.floor(id / 3600) % 24)}:${two(Math.floor(id / 60) % 60)}:${two(id % 60)}`

const message = (id: number) => ({
  id,
  dialogId: 1 + (id % conversations),
  userId: 8,
  type: 'text',
  msg: { text: `<p>第${id}条消息</p>` },
  createTime: timeOf(id * 60),
  userMs: id,
})

state.userId = 7
saveDialog(
  Array.from({ length: conversations }, (_, at) => ({
    id: at + 1,
    type: 'group' as const,
    groupType: 'user' as const,
    name: `${at}号班组`,
    lastTime: timeOf(at * 60),
  })),
)
saveDialogMsg(Array.from({ length: conversations * each }, (_, at) => message(at + 1)))

const rows = computed(() => dialogRows(dialogs.list.value, state.dialogId, secondsOf()))
const counts = computed(() =>
  (['', 'plan', 'task', 'user'] as const).map((filter) => countFilter(dialogs.list.value, filter)),
)
let shown = 0
watchEffect(() => (shown = rows.value.length + (counts.value[0] ?? 0)), { flush: 'sync' })

let next = conversations * each
/** Receives new messages one by one and gives the milliseconds that one took. */
Object.assign(globalThis, {
  receiveFrames(number: number) {
    const before = shown
    const start = performance.now()
    for (let at = 0; at < number; at++) {
      const frame = { type: 'dialog', mode: 'add', msgId: 'a', data: message(++next) }
      receive(JSON.stringify(frame), () => {})
    }
    const time = (performance.now() - start) / number
    if (shown !== before + number) throw new Error('The rows and counts do not follow the messages')
    return time
  },
})
