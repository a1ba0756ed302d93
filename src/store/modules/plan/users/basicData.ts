import { secondsOf } from '@/functions/times'
import { onEraEnd, settled } from '../calls/era'
import { getDialogAuto } from '../dialogs/sync'
import { getDialogTodo } from '../dialogs/todos'
import { dialogMsgRead } from '../messages/read'
import { getPlans } from '../plans/load'
import { isPersonKnown, state } from '../state'
import { getTaskForDashboard } from '../tasks/load'
import { avatars } from './avatars'
import { getUserBasic } from './basics'

/** The second in which it was loaded last: a login, a new socket and a page often ask together. */
let last = 0
onEraEnd(() => (last = 0))

const missed = (failure: unknown) => console.warn('Not all of the basic data came:', failure)

/** Loads what a person begins with, or what has changed in it: plans, conversations, tasks and faces. */
export function getBasicData() {
  const now = secondsOf()
  if (!isPersonKnown() || now === last) return
  last = now
  getPlans().catch(missed)
  getDialogAuto().catch(missed)
  void getDialogTodo(0)
  getTaskForDashboard()
  dialogMsgRead()
  new Set(Object.values(avatars).map(({ userid }) => userid)).forEach(
    (userId) => void getUserBasic({ userId }),
  )
}

let again: ReturnType<typeof setTimeout> | undefined
onEraEnd(() => clearTimeout(again))

/**
 * The socket has opened: nobody told the phone what happened before. A load that is under way, or was a moment ago,
 * may have been answered too early to know it. If the conversations don't come they are asked for again, for nothing
 * else would bring what was missed.
 */
export async function catchUp(): Promise<void> {
  await settled('dialogs', 'tasks', 'plans')
  last = 0
  getBasicData()
  await settled('dialogs')
  clearTimeout(again)
  if (state.dialogsFailure !== undefined) again = setTimeout(catchUp, 5000)
}
