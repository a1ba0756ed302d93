import { inject, nextTick, provide, shallowReactive, shallowRef, type InjectionKey } from 'vue'
import { mainUrl } from '@/functions/addresses'
import { isMarkdownFormat } from '@/functions/markdown'
import type { Place } from './loading'
import { toMarkup } from './markup'
import { outboxOf } from './outboxes'
import { postEdit, postFile, postText, type Sendable, type Text } from './sending'
import { useView } from './view'
import { useWriting } from './writing'

/** What somebody has chosen and not sent, or unfolded, while the chat is open. Rows come and go as it scrolls. */
const newMemory = () => ({
  /** Options of votes, by the vote. */
  votes: shallowReactive(new Map<string, readonly (number | string)[]>()),
  /** Word chains that show all of their lines. */
  unfolded: shallowReactive(new Set<number>()),
  /** Messages whose dot was seen. */
  seenDots: shallowReactive(new Set<number>()),
})

/** Addresses on the plan server are stored without its name, so that they outlive a change of it. */
const withoutServer = (html: string) =>
  html
    .replaceAll(`src="${mainUrl()}`, 'src="{{RemoteURL}}')
    .replaceAll(`src='${mainUrl()}`, `src='{{RemoteURL}}`)

/** A chat: a whole conversation, or the answers to one message above the chat that it belongs to. */
export function useChat(place: Place, above?: { memory: ReturnType<typeof newMemory> }) {
  const view = useView(place)
  const writing = useWriting(place)
  const { dialogId } = place

  /** Sends something beside what is being written. */
  async function send(text: Text) {
    const replyId = writing.replyId.value
    if (replyId && !place.msgId) writing.cancel()
    void postText(dialogId, text, replyId)
    await showEnd()
  }

  /** Files answer the message that was quoted when they were chosen. */
  async function sendFiles(files: readonly Sendable[], replyId = writing.replyId.value) {
    if (!files.length) return
    if (replyId && replyId === writing.replyId.value && !place.msgId) writing.cancel()
    for (const file of files) void postFile(dialogId, file, replyId)
    await showEnd()
  }

  /** Whoever says something sees it. */
  async function showEnd() {
    if (view.msgType.value) void view.choose('')
    await nextTick()
    view.toEnd()
  }

  /** Sends what is written; an edited message gets its new words. */
  async function sendWritten() {
    const { written, editedId } = writing
    const html = toMarkup(written.value)
    if (!html) return
    const plain = written.value.text.trim()
    const text: Text = isMarkdownFormat(html, plain)
      ? { text: plain, textType: 'md' }
      : { text: html, textType: 'text' }
    if (editedId.value) {
      const id = editedId.value
      void postEdit(dialogId, id, { ...text, text: withoutServer(text.text) })
      writing.cancel()
      return void view.goTo(id)
    }
    writing.clear()
    await send(text)
  }

  return {
    ...view,
    writing,
    /** The message whose answers lie open above the chat, or 0. */
    thread: shallowRef(0),
    memory: above?.memory ?? newMemory(),
    send,
    sendFiles,
    sendWritten,
    showEnd,
    /** How far a message of this phone is on its way. */
    underWay: (id: number) => outboxOf(dialogId).waiting.find(({ message }) => message.id === id),
  }
}

export type Chat = ReturnType<typeof useChat>

const chatKey: InjectionKey<Chat> = Symbol('chat')

export const provideChat = (chat: Chat) => provide(chatKey, chat)

/** The chat that a row, the text box or a sheet belongs to. */
export function inChat(): Chat {
  const chat = inject(chatKey)
  if (!chat) throw new Error('This stands only in a chat')
  return chat
}
