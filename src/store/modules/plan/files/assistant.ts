import { hideLoading, showLoading } from '@/platform/feedback'
import { getConversationList, getNoReadTotal, type AiConversation } from '@/utils/api/assistant'
import { askAgain, era, isRunning, sharing } from '../calls/era'
import { sameId, type Id } from '../records'
import { state } from '../state'

export async function fetchAiUnreadTotal(): Promise<void> {
  const own = era()
  try {
    const { data } = await getNoReadTotal()
    if (!own.aborted) state.aiUnreadTotal = data || 0
  } catch (failure) {
    console.warn('No unread total of the assistant:', failure)
  }
}

/** What the present list was searched for. */
let listed = ''

/**
 * What to ask for: the rows behind the others, which a deletion has moved to the front, or all so far, so that whoever
 * comes back finds their place.
 */
function nextAsk(append: boolean) {
  const { messageParams: params, messageList: rows } = state
  const { size, title } = params
  if (append) return { ...params, page: Math.floor(rows.length / size) + 1 }
  const pages = title === listed ? Math.ceil(rows.length / size) : 0
  return { ...params, page: 1, size: size * Math.max(pages, 1) }
}

async function loadPage(append: boolean) {
  const own = era()
  const ask = nextAsk(append)
  const isOutdated = () => own.aborted || ask.title !== state.messageParams.title
  state.isLoading = true
  showLoading()
  try {
    const { data } = await getConversationList(ask)
    if (isOutdated()) return
    const known = append ? state.messageList : []
    const fresh = (data.records ?? []).filter(({ id }) => !known.some((row) => sameId(row.id, id)))
    state.messageList = [...known, ...fresh]
    state.hasMore = fresh.length > 0 && state.messageList.length < (data.total ?? 0)
    state.messageParams = { ...state.messageParams, page: nextAsk(true).page }
    listed = ask.title
    state.messageListFailure = undefined
    void fetchAiUnreadTotal()
  } catch (failure) {
    if (!isOutdated()) state.messageListFailure = failure
  } finally {
    hideLoading()
    if (!own.aborted) state.isLoading = state.isInitLoading = false
  }
}

/**
 * Loads the next page of the conversations with the assistant, behind the others or, from the first one on, in their
 * place. After a failure the list stays, and `messageListFailure` says why.
 */
export async function fetchMessageList(append = false): Promise<void> {
  const load = () => loadPage(append)
  // A search that comes while the list loads counts.
  if (!append) await askAgain('assistant', load)
  else if (!isRunning('assistant')) await sharing('assistant', load)
}

/** Changes what the next page is asked with. */
export const setMessageParams = (params: Partial<typeof state.messageParams>) =>
  void (state.messageParams = { ...state.messageParams, ...params })

export const deleteMessage = (conversationId: Id) =>
  void (state.messageList = state.messageList.filter(({ id }) => !sameId(id, conversationId)))

interface Unread {
  conversationId: Id
  unreadCount?: number
}

/** Somebody wrote in a conversation with the assistant: a row that shows it gets its new record. */
export async function updateConversationUnread({ conversationId, unreadCount }: Unread): Promise<void> {
  const isThis = ({ id }: AiConversation) => sameId(id, conversationId)
  if (!state.messageList.some(isThis)) return
  try {
    const { data } = await getConversationList({ page: 1, size: 999, conversationId, title: '' })
    const record = data.records?.find(isThis)
    if (!record) return
    const fresh = { ...record, unreadCount: unreadCount ?? record.unreadCount ?? 0 }
    state.messageList = state.messageList.map((row) => (isThis(row) ? { ...row, ...fresh } : row))
  } catch (failure) {
    console.warn('No record of the conversation:', failure)
  }
}
