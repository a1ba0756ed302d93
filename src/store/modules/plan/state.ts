import { shallowReactive } from 'vue'
import type { DialogRecord, DialogTodo } from './dialogs/types'
import type { AiConversation } from '@/utils/api/assistant'
import type { FileRecord, PackProgress } from './files/types'
import type { DialogMessage } from './messages/types'
import type { PlanColumn, PlanParameter, PlanRecord } from './plans/types'
import { ownedRecords, recordsOf, type Id } from './records'
import type {
  TaskContent,
  TaskFile,
  TaskFlow,
  TaskFlowItem,
  TaskPriorityLevel,
  TaskRecord,
} from './tasks/types'
import type { KeyboardSettings, PlanUserInfo, SystemConfig, UserBasic } from './users/types'

/* All that the store keeps. It lives in memory only, except what `stored.ts` names. */

const initial = () => ({
  /** Whoever is signed in to the plan server; the id is 0 until they are known. */
  userInfo: undefined as PlanUserInfo | undefined,
  userId: 0,
  userToken: '',
  userIsAdmin: false,
  /** Their current project; undefined until the plan server has told it, empty if they have none. */
  projectId: undefined as string | undefined,
  projectName: '',

  /** How often the socket has opened. Above 1, a view loads again what it may have missed. */
  wsOpenNum: 0,
  /** How many loads of the conversations take longer than usual. */
  loadDialogs: 0,
  /** Whether the conversations have come, and why they or the person's record didn't the last time. */
  dialogsLoaded: false,
  dialogsFailure: undefined as unknown,

  /** The current conversation, the message it was opened at, and the one to jump to after a search. */
  dialogId: 0,
  dialogMsgId: 0,
  dialogSearchMsgId: 0,
  /** The open chat views. */
  dialogIns: [] as readonly { uid: Id; dialogId: number }[],
  /** The reactions that the person used last. */
  cacheEmojis: [] as readonly string[],
  /** Requests to open the word chain and the vote; a new object opens them. */
  dialogDroupWordChain: {} as DialogRequest,
  dialogGroupVote: {} as DialogRequest,
  /** What the person searches for in the messages tab. */
  messengerSearchKey: { dialog: '', contacts: '' },
  /** Read reports: those that were sent, and the timer of the next, null while none waits. */
  readLoadNum: 0,
  readTimeout: null as ReturnType<typeof setTimeout> | null,
  /** The address of the voice message that plays. */
  audioPlaying: null as string | null,

  /** The current plan, or "all_task". */
  planId: 0 as Id,
  planTotal: 0,
  /** The open task. */
  taskId: 0,
  /** The task that is open in the archive, from where it is not forgotten. */
  taskArchiveView: 0,
  /** The tasks that the person looked at, the latest first. */
  cacheTaskBrowse: [] as readonly { id: number; userId: number }[],
  /** The tasks that were completed in this run; the board keeps showing them. */
  taskCompleteTemps: [] as readonly number[],
  taskPriority: [] as readonly TaskPriorityLevel[],
  /** Flip to make the lists of tasks, and of a task's files, load again. */
  isUpdate: false,
  isUpdateFileupLoad: false,

  /** The conversations with the assistant, page by page. */
  messageList: [] as readonly AiConversation[],
  messageParams: { page: 1, size: 40, title: '', conversationId: '' },
  hasMore: true,
  isLoading: false,
  isInitLoading: true,
  /** Why the last page of them didn't come. */
  messageListFailure: undefined as unknown,
  aiUnreadTotal: 0,
})

interface DialogRequest {
  type?: string
  dialogId?: number
  msgData?: DialogMessage
}

export const state = shallowReactive(initial())

/** Settings of the phone and of the server, whoever is signed in. */
export const settings = shallowReactive({
  clientId: '',
  themeConf: 'light' as 'light' | 'dark' | 'auto',
  themeName: 'light' as 'light' | 'dark',
  cacheKeyboard: undefined as KeyboardSettings | undefined,
  systemConfig: undefined as SystemConfig | undefined,
})

export const users = recordsOf<UserBasic>((user) => user.userId)
export const dialogs = recordsOf<DialogRecord>((dialog) => dialog.id)
export const messages = ownedRecords<DialogMessage>((message) => message.dialogId)
/** Withdrawn messages, by their ids as texts: an answer that was under way must not bring one back. */
export const withdrawn = new Set<string>()
export const todos = recordsOf<DialogTodo>((todo) => todo.id)
/** The pinned message of each conversation. */
export const tops = recordsOf<DialogMessage>((message) => message.dialogId)
export const plans = recordsOf<PlanRecord>((plan) => plan.id)
export const columns = recordsOf<PlanColumn>((column) => column.id)
export const planParameters = recordsOf<PlanParameter>((parameter) => parameter.planId)
export const tasks = ownedRecords<TaskRecord>((task) => task.parentId)
export const taskContents = recordsOf<TaskContent>((content) => content.taskId)
export const taskFiles = recordsOf<TaskFile>((file) => file.id)
export const taskFlows = recordsOf<TaskFlow>((flow) => flow.taskId)
export const taskFlowItems = recordsOf<TaskFlowItem>((item) => item.id)
export const files = recordsOf<FileRecord>((file) => file.id)
export const packs = recordsOf<PackProgress>((pack) => pack.name)

/** Whether the plan server has told who is signed in, and in which project. */
export const isPersonKnown = () => state.userId > 0 && state.projectId !== undefined

const ofProject = [
  'projectId',
  'projectName',
  'dialogsLoaded',
  'dialogsFailure',
  'dialogId',
  'dialogMsgId',
  'dialogSearchMsgId',
  'planId',
  'planTotal',
  'taskId',
  'taskCompleteTemps',
] as const

/** What belongs to a project goes when another one becomes current. */
export function clearProject() {
  for (const records of [dialogs, withdrawn, todos, tops, plans, tasks, taskFlows, taskFlowItems])
    records.clear()
  const fresh = initial()
  Object.assign(state, Object.fromEntries(ofProject.map((field) => [field, fresh[field]])))
}

/** Everything that belongs to a person goes with them. */
export function clearPerson() {
  for (const records of [users, messages, columns, planParameters, taskContents, taskFiles, files, packs])
    records.clear()
  clearProject()
  Object.assign(state, initial())
}
