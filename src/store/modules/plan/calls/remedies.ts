import { modalInput } from '@/functions/modals'
import { loginRefused, token } from '@/session'
import { editUser } from '../api/users'
import { forgetDialog } from '../dialogs/cache'
import { forgetPlan } from '../plans/cache'
import type { Id } from '../records'
import { state } from '../state'
import { endTask } from '../tasks/cache'
import { getUserInfo } from '../users/person'
import { onCode } from './call'
import { sharing } from './era'
import { CallFailure } from './failure'

/*
 * What the answers say of the login, of the person and of records that are gone. However many calls wait, each
 * question is asked once.
 */

onCode([401, 301], async ({ msg }, { skipAuthError }) => {
  if (!token()) return false
  state.userId = 0
  if (!skipAuthError) loginRefused.emit(msg)
  return false
})

const fields = { nickname: '昵称', tel: '联系电话' }

/** Asks for what the person's record lacks; answers whether it was saved. */
function complete(field: keyof typeof fields): Promise<boolean> {
  const name = fields[field]
  return modalInput({
    title: `设置${name}`,
    placeholder: `请输入您的${name}`,
    okText: '保存',
    check: (value) => (value.trim() ? undefined : `请输入${name}`),
    onOk: (value) => save({ [field]: value }),
  })
}

async function save(change: { nickname?: string; tel?: string }) {
  await editUser(change)
  await getUserInfo().catch((failure) => console.warn('No plan user after the change:', failure))
}

const ask = (field: keyof typeof fields) => async (failure: CallFailure) => {
  if (await sharing(field, () => complete(field))) return true
  throw new CallFailure(-1, `请设置${fields[field]}！`, failure.data)
}

onCode([-2], (failure, { checkNick }) => (checkNick === false ? false : ask('nickname')(failure)))
onCode([-3], (failure, { checkTel }) => (checkTel === false ? false : ask('tel')(failure)))

interface Gone {
  planId?: Id
  taskId?: Id
  dialogId?: Id
  /** The task goes even if it is open in the archive. */
  force?: number
}

onCode([-4001, -4002, -4003], ({ data }) => {
  const { planId, taskId, dialogId, force } = (data ?? {}) as Gone
  if (force === 1) state.taskArchiveView = 0
  if (planId) forgetPlan(planId)
  if (taskId) endTask(taskId)
  if (dialogId) forgetDialog(dialogId)
  return false
})
