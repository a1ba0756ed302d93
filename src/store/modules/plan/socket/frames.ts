import { formatMsgBasic } from '@/functions/addresses'
import { log } from '@/functions/log'
import { isJson } from '@/functions/values'
import { receivePush } from '@/platform/device'
import { readBody } from '@/platform/network'
import { keepSocketNumber } from '../calls/access'
import { hear } from '../calls/latest'
import { fetchAiUnreadTotal, updateConversationUnread } from '../files/assistant'
import { forgetFile, packProgress, saveFile } from '../files/cache'
import { forgetColumn, forgetPlan, saveColumn, savePlan } from '../plans/cache'
import { refreshPlan } from '../plans/load'
import { endTask, saveTask } from '../tasks/cache'
import { addTaskSuccess } from '../tasks/changes'
import { forgetTaskFile, getTaskFiles } from '../tasks/details'
import { getTaskForPlan } from '../tasks/load'
import { updateTaskList } from '../tasks/signals'
import { discoverDialog } from '../dialogs/cache'
import { users } from '../state'
import { assistantNews, userActive, type AssistantNews } from '../topics'
import { dialogFrames } from './dialogFrames'
import { streamDialogMsg } from './streams'

interface Frame {
  type?: string
  /** The server waits for a receipt of a frame that has one. */
  msgId?: string
  mode?: string
  action?: string
  data?: unknown
  stream_url?: string
  silence?: boolean | number
}

/**
 * What a frame does. The server alone knows the forms of its data, so this is where they get their types: each
 * entry takes what belongs to its type and change.
 */
type Effects = Record<string, (data: never) => unknown>

const refreshTasks = ({ id }: { id: number }) =>
  getTaskForPlan(id).catch((failure) => console.warn('No tasks of the plan:', failure))

const changes: Record<string, Effects> = {
  plan: {
    add: savePlan,
    update: savePlan,
    recovery: savePlan,
    detail(plan: { id: number }) {
      refreshPlan(plan.id)
      return refreshTasks(plan)
    },
    sort: refreshTasks,
    delete: ({ id }: { id: number }) => forgetPlan(id),
    archived: ({ id }: { id: number }) => forgetPlan(id),
  },
  planColumn: {
    add: saveColumn,
    update: saveColumn,
    recovery: saveColumn,
    delete: ({ id }: { id: number }) => forgetColumn(id),
  },
  planTask: {
    add: addTaskSuccess,
    restore: addTaskSuccess,
    update: saveTask,
    archived: saveTask,
    recovery: saveTask,
    dialog(task: { id: number; dialogId: number }) {
      saveTask(task)
      discoverDialog(task.dialogId)
    },
    upload: ({ taskId }: { taskId: number }) => getTaskFiles(taskId),
    filedelete: ({ id }: { id: number }) => forgetTaskFile(id),
    delete: ({ id }: { id: number }) => endTask(id),
  },
  file: {
    add: saveFile,
    update: saveFile,
    delete: ({ id }: { id: number }) => forgetFile(id),
    compress: packProgress,
  },
}

/** These are news of the connection or of the moment; the server wants no receipt for them. */
const signals: Effects = {
  AI(data: AssistantNews) {
    assistantNews.emit(data)
    void fetchAiUnreadTotal()
    void updateConversationUnread(data)
  },
  open: ({ fd }: { fd: number }) => keepSocketNumber(fd),
  // Browsers have no push service, so the sample site's pushes come this way.
  push: receivePush,
  line(data: { userId: number; online: boolean }) {
    // Whoever has just gone was here until now.
    users.patch(data.userId, { online: data.online, lineTime: undefined })
    userActive.emit({ type: 'line', data })
  },
  receipt: () => undefined,
}

function read(text: string): Frame {
  const frame = readBody(text)
  return isJson(frame) ? formatMsgBasic(frame) : {}
}

/** Does what a frame of the server says; `send` answers it. */
export function receive(text: string, send: (answer: object) => void) {
  const { type = '', msgId, mode = '', action = '', data, stream_url, silence } = read(text)
  log('Frame:', type, mode || action)
  if (type === 'msgStream') return stream_url && streamDialogMsg(stream_url)
  const signal = signals[type]
  // Nothing here can open an encrypted frame, and a receipt would say that it was read.
  if (msgId && !signal && type !== 'encrypt') send({ type: 'receipt', msgId })
  if (!isJson(data)) return
  if (signal) return signal(data as never)
  const { id, dialogId } = data as { id?: number; dialogId?: number }
  if (type === 'planTask' && id) hear('task', id)
  else if (type === 'dialog' && /^group|^updateTop/.test(mode)) hear('dialog', dialogId ?? id ?? 0)
  else if (type === 'dialog' && id) hear('message', id)
  const effect = type === 'dialog' ? dialogFrames[mode] : changes[type]?.[action]
  effect?.(data as never, Boolean(silence))
  // A colleague's change can bring a task into a list, or out of it.
  if (type === 'planTask') updateTaskList()
}
