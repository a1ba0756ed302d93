import { unsentOf, writtenOf } from '@/session'
import type { Id } from '../records'
import type { DialogPatch } from './types'

/*
 * What somebody has written in a conversation and not sent. It outlives the conversation's record, which goes with
 * the project and with the app.
 */
const about = (id: Id) => `dialog ${id}`

type Draft = Pick<DialogPatch, 'extra_draft_content' | 'extra_quote_id' | 'extra_quote_type'>

export const keptDraft = (id: Id) => writtenOf<Draft>(about(id))

export function keepDraft({ id, extra_draft_content, extra_quote_id, extra_quote_type }: DialogPatch) {
  const draft: Draft = { extra_draft_content, extra_quote_id, extra_quote_type }
  unsentOf<Draft>(about(id)).data = extra_draft_content ? draft : undefined
}

export const forgetDraft = (id: Id) => keepDraft({ id })
