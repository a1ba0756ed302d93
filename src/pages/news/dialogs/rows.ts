/*
 * Builds and compares the rows of the conversation list. Rows come from the phone's conversations,
 * from marked messages or from the server's search, and `withFound` joins the first kinds with the
 * last. A row may stand for a single message, so its id alone doesn't tell it apart.
 */
import { getMsgTextPreview } from '@/areas/chat/previews'
import { strExists } from '@/functions/values'
import type { DialogMessage, DialogRecord } from '@/store/modules/plan'
import type { DialogRow } from '@/store/modules/plan/api/dialogs'
import { isSet } from '@/store/modules/plan/records'

export type { DialogRow }

export const isPerson = ({ id }: DialogRow) => String(id).startsWith('u:')
/**
 * Found message 3 of conversation 1 gives "1 3 found", so it can stand beside the conversation's
 * own row, whose key has neither part.
 */
export const keyOf = ({ id, searchMsgId, is_search }: DialogRow) =>
  [id, searchMsgId, is_search ? 'found' : ''].join(' ')

/**
 * Other types give an empty string, so such a conversation is matched by its names alone.
 */
function wordsOf(message: DialogMessage | null | undefined): string {
  if (message?.type === 'text') return getMsgTextPreview(message.msg.text ?? '')
  return message?.type === 'meeting' || message?.type === 'file' ? (message.msg.name ?? '') : ''
}

/** Whether a conversation's names or its last message hold the words. */
export const matches = ({ name = '', pinyin = '', lastMsg }: DialogRecord, words: string): boolean =>
  strExists(`${name} ${pinyin} ${wordsOf(lastMsg)}`, words)

/** A row for each marked message whose conversation is known. */
export const markedRows = (
  messages: readonly DialogMessage[],
  dialogOf: (id: number) => DialogRecord | undefined,
): DialogRow[] =>
  messages.flatMap((message) => {
    const dialog = isSet(message.tag) ? dialogOf(message.dialogId) : undefined
    return dialog ? [{ ...dialog, lastMsg: message, searchMsgId: message.id }] : []
  })

/** Puts what the server found behind the phone's own rows, without what stands there already. */
export function withFound(own: readonly DialogRow[], found: readonly DialogRow[]): DialogRow[] {
  const people = new Set(own.map(({ dialogUser }) => dialogUser?.userId))
  const messages = new Set(own.map(({ lastMsg }) => lastMsg?.id))
  // A row without a last message passes at once; otherwise its missing id could meet that of an
  // own row that has none either.
  const isNew = (row: DialogRow) =>
    isPerson(row) ? !people.has(row.dialogUser?.userId) : !row.lastMsg || !messages.has(row.lastMsg.id)
  const rows = found.filter(isNew).map((row) => ({ ...row, is_search: true }))
  // Of rows with the same key the map keeps the last one, at the place of the first.
  return [...own, ...new Map(rows.map((row) => [keyOf(row), row])).values()]
}
