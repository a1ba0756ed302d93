import { formatDate, secondsOf } from '@/functions/times'
import { dialogList, dialogsBeyond } from '../api/dialogs'
import { changesOf } from '../calls/changes'
import { era, isRunning, onEraEnd, sharing } from '../calls/era'
import { CallFailure, parameterError } from '../calls/failure'
import { getDialogLatestMsgs } from '../messages/pages'
import { dialogs, isPersonKnown, state } from '../state'
import { forgetDialog, saveListed } from './cache'

async function loadChanges() {
  const pages = changesOf({
    ask: dialogList,
    query: { size: 20 },
    stamp: 'dialogs',
    limit: 5,
  })
  for await (const { records, deleted_id, current } of pages) {
    saveListed(records)
    forgetDialog(deleted_id)
    if (current === 1) {
      const missed = (failure: unknown) => console.warn('No latest messages:', failure)
      getDialogLatestMsgs(records.map(({ id }) => id).filter((id) => dialogs.get(id))).catch(missed)
    }
  }
  void getDialogBeyonds()
}

/** Brings the conversations up to date. While that runs, a further call rejects. */
export async function getDialogAuto(): Promise<void> {
  if (isRunning('dialogs')) throw new CallFailure(-1, 'Loading')
  if (!isPersonKnown()) {
    dialogs.clear()
    throw parameterError()
  }
  const own = era()
  state.dialogsFailure = undefined
  let late = false
  let patience: ReturnType<typeof setTimeout> | undefined
  const lateness = setTimeout(() => {
    late = true
    state.loadDialogs++
  }, 2000)
  const timeout = new Promise<never>((_, reject) => {
    patience = setTimeout(() => reject(new CallFailure(-1, 'Timeout')), 35_000)
  })
  try {
    await sharing('dialogs', () => Promise.race([loadChanges(), timeout]))
    if (!own.aborted) state.dialogsLoaded = true
  } catch (failure) {
    if (!own.aborted) state.dialogsFailure = failure
    throw failure
  } finally {
    clearTimeout(patience)
    clearTimeout(lateness)
    if (late) state.loadDialogs = Math.max(0, state.loadDialogs - 1)
  }
}

let lookedIn = ''
onEraEnd(() => (lookedIn = ''))

/** The oldest time of a conversation that still waits; now, when none does. */
const oldest = (count: 'unread' | 'todoNum') =>
  dialogs.list.value.reduce<string | undefined>(
    (time, dialog) =>
      dialog[count] && dialog.lastTime && (!time || dialog.lastTime < time) ? dialog.lastTime : time,
    undefined,
  ) ?? secondsOf()

/** Looks once an hour for older conversations that wait with unread messages or to-dos. */
async function getDialogBeyonds() {
  const hour = formatDate('Y-m-d H')
  if (lookedIn === hour) return
  lookedIn = hour
  try {
    const { data } = await dialogsBeyond({ unreadTime: oldest('unread'), todoTime: oldest('todoNum') })
    saveListed(data)
  } catch (failure) {
    console.warn('No older conversations:', failure)
  }
}
