import { execMainCacheJudge } from '@/functions/once'
import { dialogCounts } from '../api/dialogs'
import { discoverDialog, forgetDialog, saveDialog, updateDialog, updateDialogLastMsg } from '../dialogs/cache'
import { countMessage } from '../dialogs/merge'
import { getDialogMsgTop, getDialogTodo } from '../dialogs/todos'
import type { DialogRecord } from '../dialogs/types'
import {
  forgetDialogMsg,
  increaseMsgReplyNum,
  increaseTaskMsgNum,
  isMine,
  saveDialogMsg,
} from '../messages/cache'
import { holdNews } from '../messages/early'
import type { DialogMessage } from '../messages/types'
import { isSet, sameId } from '../records'
import { dialogs, messages, todos, withdrawn } from '../state'
import { dialogMsgPush } from '../topics'

function show(message: DialogMessage) {
  saveDialogMsg(message)
  updateDialogLastMsg(messages.get(message.id) ?? message)
}

function countFor(message: DialogMessage) {
  if (messages.get(message.id)) return
  increaseTaskMsgNum(message)
  increaseMsgReplyNum(message)
}

function add(message: DialogMessage, silence: boolean) {
  // Its withdrawal was faster.
  if (withdrawn.has(String(message.id))) return
  countFor(message)
  // The chat knows by itself which of those that it is sending this one is.
  if (isMine(message)) return show(message)
  const dialog = dialogs.get(message.dialogId)
  // Not every server says when it counted, and a frame may come twice.
  const counts = dialog && !execMainCacheJudge(`unread:${message.id}`) && countMessage(dialog, message)
  if (counts) saveDialog(counts)
  if (!silence) dialogMsgPush.emit(message)
  show(message)
}

/** A message changed, or somebody read it. */
async function update(message: DialogMessage) {
  const before = messages.get(message.id)
  if (before) saveDialogMsg(message)
  else holdNews(message)
  // A group has many readers, and most messages ask for nothing.
  if (isSet(before?.todo) || isSet(message.todo)) await getDialogTodo(message.dialogId)
}

type Withdrawn = DialogMessage & {
  /** What is the last message now. */
  lastMsg?: DialogMessage | null
  /** The counts have changed too. */
  update_read?: boolean | number
}

async function withdraw({ id, dialogId, lastMsg, update_read }: Withdrawn) {
  const hadTodo = todos.list.value.some(({ msgId }) => sameId(msgId, id))
  forgetDialogMsg(id)
  if (!dialogs.get(dialogId)) return
  if (hadTodo) void getDialogTodo(dialogId)
  saveDialog({ id: dialogId, lastMsg: lastMsg ?? null, ...(lastMsg && { lastTime: lastMsg.createTime }) })
  if (!update_read) return
  await dialogCounts(dialogId).then(
    ({ data }) => updateDialog({ ...data, id: dialogId }),
    (failure: unknown) => console.warn('No counts after a withdrawn message:', failure),
  )
}

type Pinning = Pick<DialogRecord, 'topMsgId' | 'topUserId'> & { dialogId: number }

const discover = ({ id }: DialogRecord) => discoverDialog(id)
const forget = ({ id }: DialogRecord) => forgetDialog(id)

/** What each mode of a "dialog" frame does with its message or conversation. */
export const dialogFrames: Record<string, (data: never, silence: boolean) => unknown> = {
  add,
  chat: (message: DialogMessage) => (messages.get(message.id) ? show(message) : countFor(message)),
  update,
  readed: update,
  delete: withdraw,
  groupAdd: discover,
  groupJoin: discover,
  groupRestore: discover,
  groupUpdate: updateDialog,
  groupExit: forget,
  groupDelete: forget,
  updateTopMsg({ dialogId, topMsgId, topUserId }: Pinning) {
    if (!dialogs.get(dialogId)) return undefined
    saveDialog({ id: dialogId, topMsgId, topUserId })
    return getDialogMsgTop(dialogId)
  },
}
