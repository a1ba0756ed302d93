import { draftKey, personal } from '@/session'
import type { Id } from '../records'
import type { DialogPatch } from './types'

/*
 * What somebody has written in a conversation and not sent. It outlives the conversation's record, which goes with
 * the project and with the app. A login that a server ends gives back what lies below `draftKey`.
 */
const keyOf = (id: Id) => `${draftKey}dialog ${id}`

type Draft = Pick<DialogPatch, 'extra_draft_content' | 'extra_quote_id' | 'extra_quote_type'>

export const keptDraft = (id: Id) => personal.get<Draft>(keyOf(id))

export const forgetDraft = (id: Id) => personal.remove(keyOf(id))

export function keepDraft({ id, extra_draft_content, extra_quote_id, extra_quote_type }: DialogPatch) {
  if (!extra_draft_content) return forgetDraft(id)
  personal.set(keyOf(id), { extra_draft_content, extra_quote_id, extra_quote_type } satisfies Draft)
}
