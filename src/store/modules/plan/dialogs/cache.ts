import { formatDate } from '@/functions/times'
import { isJson } from '@/functions/values'
import { dialogOne, dialogWith } from '../api/dialogs'
import type { CallResult } from '../calls/call'
import { askAgain, sharing } from '../calls/era'
import { latestOf } from '../calls/latest'
import { CallFailure, parameterError } from '../calls/failure'
import type { DialogMessage } from '../messages/types'
import { isId, listOf, sameId, type Id } from '../records'
import { dialogs, messages, state, todos, tops, withdrawn } from '../state'
import { forgetDraft, keepDraft, keptDraft } from './drafts'
import { lastMessage, mergeDialog } from './merge'
import type { DialogPatch, DialogRecord } from './types'

const fates = {
  isRead: (id: number) => Boolean(messages.get(id)?.readTime),
  isWithdrawn: (id: number) => withdrawn.has(String(id)),
}

/** What was written there before the record came. */
function withDraft(dialog: DialogRecord): DialogRecord {
  const draft = dialog.extra_draft_content === undefined ? keptDraft(dialog.id) : undefined
  if (!draft) return dialog
  const { extra_draft_content } = draft
  // A quote that was chosen since the last letter wins.
  return {
    ...draft,
    ...dialog,
    extra_draft_content,
    extra_draft_has: sameId(dialog.id, state.dialogId) ? 0 : 1,
  }
}

export function saveDialog(arriving: DialogPatch | readonly DialogPatch[]) {
  for (const next of latestOf('dialog', listOf(arriving), dialogs.get, saveDialog)) {
    const dialog = withDraft(mergeDialog(dialogs.get(next.id), next, fates))
    dialogs.set(dialog)
    if ('extra_draft_content' in next || 'extra_quote_id' in next) keepDraft(dialog)
  }
}

/** Lays news over conversations. Those that this phone doesn't list don't get there by a count or a pin. */
export const updateDialog = (arriving: DialogPatch | readonly DialogPatch[]) =>
  saveDialog(listOf(arriving).filter(({ id }) => dialogs.get(id)))

/** Shows a message as the last one of its conversation; an unknown conversation is fetched. */
export function updateDialogLastMsg(arriving: DialogMessage | readonly DialogMessage[]) {
  for (const message of listOf(arriving)) {
    const dialog = dialogs.get(message.dialogId)
    if (dialog) saveDialog(lastMessage(dialog, message, formatDate()))
    else discoverDialog(message.dialogId)
  }
}

/** Removes conversations with all that hangs on them. */
export function forgetDialog(gone: Id | readonly Id[]) {
  const ids = new Set(listOf(gone).map(String))
  const stays = ({ dialogId }: { dialogId: number }) => !ids.has(String(dialogId))
  for (const id of ids) messages.of(id).forEach((message) => messages.delete(message.id))
  todos.retain(stays)
  tops.retain(stays)
  for (const id of ids) {
    dialogs.delete(id)
    forgetDraft(id)
  }
  if (ids.has(String(state.dialogId))) state.dialogId = 0
}

export async function getDialogOne(dialogId: Id): Promise<CallResult<DialogRecord>> {
  if (!isId(dialogId)) throw parameterError()
  return sharing(`dialog ${dialogId}`, async () => {
    const answer = await dialogOne(dialogId)
    saveDialog(answer.data)
    return answer
  })
}

/** The groups of another project's plans and tasks are none of this one's business. */
const isOfProject = ({ groupType, projectId }: DialogRecord) =>
  (groupType !== 'plan' && groupType !== 'task') || sameId(projectId, state.projectId)

/** Keeps conversations that the person did not ask for. */
export const saveListed = (records: DialogRecord | readonly DialogRecord[]) =>
  saveDialog(listOf(records).filter(isOfProject))

/** Fetches a conversation that the person has yet to hear of. */
export function discoverDialog(dialogId: Id) {
  askAgain(`new dialog ${dialogId}`, () => dialogOne(dialogId)).then(
    ({ data }) => saveListed(data),
    (failure: unknown) => console.warn('No record of a new conversation:', failure),
  )
}

/** The one-to-one conversation with somebody; the server opens it when there is none. */
export async function openDialogUserid(userId: Id): Promise<DialogRecord> {
  const known = dialogs.list.value.find(
    ({ type, dialogUser }) => type === 'user' && dialogUser && sameId(dialogUser.userId, userId),
  )
  if (known) return known
  const { data } = await dialogWith(userId)
  if (!isJson(data)) throw new CallFailure(-1, 'Return error')
  saveDialog(data)
  return dialogs.get(data.id) ?? data
}
