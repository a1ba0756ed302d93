import { defineStore } from 'pinia'
import { computed, toRefs } from 'vue'
import { formatDate } from '@/functions/times'
import { useProjectStore } from '../project'
import { isLoad } from './calls/loads'
import { later } from './later'
import { shell } from './shell'
import {
  columns,
  dialogs,
  files,
  messages,
  packs,
  planParameters,
  plans,
  settings,
  state,
  taskContents,
  taskFiles,
  taskFlowItems,
  taskFlows,
  tasks,
  todos,
  tops,
  users,
} from './state'
import { streamedText } from './messages/streamed'
import { planWithView } from './plans/view'
import { assistedOf, dashboardOf, nestTasks } from './tasks/lists'
import type { TaskRecord } from './tasks/types'
import { avatars } from './users/avatars'

export { downUrl, uploadHeaders } from './calls/access'
export { taskColorList } from './tasks/colors'
export * from './topics'
export type * from './dialogs/types'
export type * from './files/types'
export type * from './messages/types'
export type * from './plans/types'
export type * from './tasks/types'
export type * from './users/types'

/** Each list is a new one after a change, and so is each record that changed. */
const caches = {
  cacheUserBasic: users.list,
  cacheDialogs: dialogs.list,
  dialogMsgs: messages.list,
  dialogTodos: todos.list,
  dialogMsgTops: tops.list,
  cachePlans: plans.list,
  cacheColumns: columns.list,
  cachePlanParameter: planParameters.list,
  cacheTasks: tasks.list,
  taskContents: taskContents.list,
  taskFiles: taskFiles.list,
  taskFlows: taskFlows.list,
  taskFlowItems: taskFlowItems.list,
  fileLists: files.list,
  filePackLists: packs.list,
}

/**
 * Single records, and the messages of one conversation in their order. Whoever reads one hears only of its own
 * changes, so prefer them to a search in the lists.
 */
const lookUps = {
  dialogById: dialogs.get,
  messageById: messages.get,
  messagesOf: messages.of,
  streamedText,
  planById: plans.get,
  taskById: tasks.get,
  subTasksOf: tasks.of,
  userById: users.get,
}

const actions = later(
  () => import('./actions'),
  [
    // The person, their project and the connection
    'init',
    'getUserInfo',
    'getBasicData',
    'handleClearCache',
    'leavePerson',
    'websocketConnection',
    'synchTheme',
    'systemSetting',
    // Calls
    'call',
    'callCancel',
    'setLoad',
    'cancelLoad',
    'showSpinner',
    'hiddenSpinner',
    // People
    'getUserBasic',
    'saveUserBasic',
    // Conversations
    'getDialogAuto',
    'getDialogOne',
    'openDialog',
    'openDialogUserid',
    'saveDialog',
    'updateDialogLastMsg',
    'forgetDialog',
    'saveInDialog',
    'forgetInDialog',
    'closeDialog',
    'saveDialogDraft',
    'getDialogTodo',
    'saveDialogTodo',
    'getDialogMsgTop',
    'saveDialogMsgTop',
    // Messages
    'getDialogMsgs',
    'getDialogMsgsInTurn',
    'getDialogLatestMsgs',
    'saveDialogMsg',
    'forgetDialogMsg',
    'dialogMsgRead',
    'dialogMsgMark',
    'dialogMsgDot',
    'increaseMsgReplyNum',
    'increaseTaskMsgNum',
    'streamDialogMsg',
    'audioPlay',
    'saveEmoji',
    // Plans
    'getPlans',
    'getPlanOne',
    'savePlan',
    'planadd',
    'Changeplanname',
    'addpeople',
    'removePlan',
    'exitPlan',
    'getColumns',
    'saveColumn',
    'removeColumn',
    'togglePlanParameter',
    // Tasks
    'getTasks',
    'getTaskForPlan',
    'getTaskForParent',
    'getTaskOne',
    'reqTasksList',
    'openTask',
    'getTaskFiles',
    'taskFile',
    'removeFileApi',
    'getTaskFlow',
    'getTaskPriority',
    'saveTask',
    'taskAdd',
    'taskAddSub',
    'taskEdit',
    'taskUpdate',
    'moveTaskReq',
    'removeTask',
    'saveTaskBrowse',
    'saveTaskCompleteTemp',
    'forgetTaskCompleteTemp',
    'updateTaskList',
    'changeFileUpload',
    // Files and the assistant
    'getFiles',
    'searchFiles',
    'saveFile',
    'forgetFile',
    'fetchMessageList',
    'setMessageParams',
    'deleteMessage',
    'fetchAiUnreadTotal',
    'updateConversationUnread',
  ],
)

/**
 * Messages, plans, tasks and files of the plan server. Read the fields; change them through the actions, which
 * answer with promises: what they change stands once they have settled.
 */
export const usePlanStore = defineStore('plan', () => {
  const project = useProjectStore()
  const planData = computed(() => planWithView(plans.get(state.planId), planParameters.get(state.planId)))
  const dashboardTask = computed(() => dashboardOf(tasks.list.value, state.taskCompleteTemps, formatDate()))
  const assistTask = computed(() => assistedOf(tasks.list.value, state.taskCompleteTemps))
  const transforTasks = (list: readonly TaskRecord[]) => nestTasks(list, (id) => tasks.get(id))

  return {
    ...shell,
    ...toRefs(settings),
    ...toRefs(state),
    ...caches,
    ...lookUps,
    appDefaultProject: computed(() => project.current ?? {}),
    appUserProject: computed(() => project.entries ?? []),
    identityType: computed(() => project.current?.identityType ?? ''),
    userAvatar: avatars,
    isLoad,
    planData,
    dashboardTask,
    assistTask,
    transforTasks,
    ...actions,
  }
})
