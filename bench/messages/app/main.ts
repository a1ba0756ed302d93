import { computed, watchEffect } from 'vue'
import { secondsOf } from '@/functions/times'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { countFilter, dialogRows } from '@/store/modules/plan/dialogs/rows'
import { saveInDialog } from '@/store/modules/plan/dialogs/views'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { receive } from '@/store/modules/plan/socket/frames'
import { dialogs, messages, state, tasks } from '@/store/modules/plan/state'
import { saveTask } from '@/store/modules/plan/tasks/cache'

const conversations = 500
const each = 40
/** The open one is long. */
const open = 1
const openMessages = 2000
const two = (number: number) => String(number).padStart(2, '0')
const timeOf = (id: number) =>
  `2026-03-${two(1 + (Math.floor(id / 86400) % 28))} ${two(Math.floor(id / 3600) % 24)}:${two(Math.floor(id / 60) % 60)}:${two(id % 60)}`

const message = (id: number, dialogId = 1 + (id % conversations)) => ({
  id,
  dialogId,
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
let next = 0
const say = (number: number, dialogId?: number) =>
  saveDialogMsg(Array.from({ length: number }, () => message(++next, dialogId)))
say(conversations * each - openMessages)
say(openMessages, open)
state.dialogId = open
saveInDialog({ uid: 'chat', dialogId: open })

const rows = computed(() => dialogRows(dialogs.list.value, state.dialogId, secondsOf()))
const counts = computed(() =>
  (['', 'plan', 'task', 'user'] as const).map((filter) => countFilter(dialogs.list.value, filter)),
)
const chat = computed(() => messages.of(open).length)
let shown = 0
watchEffect(() => (shown = rows.value.length + (counts.value[0] ?? 0) + chat.value), { flush: 'sync' })

Object.assign(globalThis, {
  /** Receives new messages one by one, all in the open conversation or each in another, and gives the milliseconds of one. */
  receiveFrames(number: number, inOpen: boolean) {
    const before = shown
    const start = performance.now()
    for (let at = 0; at < number; at++) {
      const data = message(++next, inOpen ? open : 2 + (at % (conversations - 1)))
      receive(JSON.stringify({ type: 'dialog', mode: 'add', msgId: 'a', data }), () => {})
    }
    const time = (performance.now() - start) / number
    if (shown !== before + number * (inOpen ? 2 : 1))
      throw new Error('The rows, counts and messages do not follow')
    return time
  },
  /** Saves archived tasks with their sub-tasks, and gives the milliseconds of all. */
  saveArchive(number: number) {
    const archived = Array.from({ length: number }, (_, at) => ({
      id: at + 1,
      parentId: at % 4 ? at - (at % 4) + 1 : 0,
      planId: 1,
      name: `任务${at}`,
      flowItemName: 'end|已完成',
      archivedTime: timeOf(at),
    }))
    const start = performance.now()
    saveTask(archived)
    const time = performance.now() - start
    if (tasks.list.value.length !== number) throw new Error('Some tasks are missing')
    return time
  },
})
