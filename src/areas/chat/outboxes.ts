import { effectScope, onScopeDispose, shallowReactive, watch } from 'vue'
import { messageError } from '@/functions/modals'
import { loginTurn, unsentOf, unsentThings } from '@/session'
import { usePlanStore, type DialogMessage, type FileContent } from '@/store/modules/plan'
import { arrive, drop, emptyOutbox, failed } from './outbox'
import type { Outbox, Outgoing } from './outbox'
import { getMsgSimpleDesc } from './previews'

/*
 * The outboxes of all conversations. What is under way belongs to the conversation, not to the page that shows it: it
 * goes on when the page closes, and what was not sent is still there after the app was closed.
 */

const outboxes = shallowReactive(new Map<number, Outbox>())
const arrivals = new Map<number, () => void>()
const about = 'messages of '
const storeOf = (dialogId: number) => unsentOf<readonly Outgoing[]>(about + dialogId)

export const outboxOf = (dialogId: number): Outbox => outboxes.get(dialogId) ?? emptyOutbox

function watchArrivals(dialogId: number) {
  const plan = usePlanStore()
  const own = () => plan.messagesOf(dialogId).filter(({ userId }) => userId === plan.userId)
  const scope = effectScope(true)
  // At once, or a message would stand there twice until the next frame.
  scope.run(() =>
    watch(own, (messages) => keep(dialogId, arrive(outboxOf(dialogId), messages)), { flush: 'sync' }),
  )
  arrivals.set(dialogId, () => scope.stop())
}

export function keep(dialogId: number, outbox: Outbox) {
  if (outbox === outboxOf(dialogId)) return
  outboxes.set(dialogId, outbox)
  const unsent = outbox.waiting.filter(({ sent }) => !sent)
  Object.assign(storeOf(dialogId), {
    words: '消息',
    state: unsent.some(({ after }) => after !== undefined) ? 'unknown' : 'typed',
    data: unsent.length ? unsent : undefined,
  })
  if (outbox.waiting.length && !arrivals.has(dialogId)) watchArrivals(dialogId)
  if (outbox.waiting.length) return
  arrivals.get(dialogId)?.()
  arrivals.delete(dialogId)
}

/** Brings back what was to be sent before the app was closed and never sent. */
export function openOutbox(dialogId: number) {
  if (outboxes.has(dialogId)) return
  const waiting = (storeOf(dialogId).data ?? []).map((one) => failed(one, one.failure ?? '还没有发出去'))
  if (waiting.length) keep(dialogId, { waiting, taken: [] })
}

/** Brings back all that was never sent, for the list of conversations. */
export function openOutboxes() {
  for (const thing of unsentThings())
    if (thing.about.startsWith(about)) openOutbox(Number(thing.about.slice(about.length)))
}

/** The latest message of a conversation that was not sent. */
export const unsentIn = (dialogId: number) =>
  outboxOf(dialogId)
    .waiting.filter(({ failure }) => failure)
    .at(-1)?.message

/** Chats on the screen show by themselves what was not sent. */
const chats = new Set<{ dialogId: number; isSeen: () => boolean }>()

export function showsOutbox(dialogId: number, isSeen: () => boolean) {
  openOutbox(dialogId)
  const chat = { dialogId, isSeen }
  chats.add(chat)
  onScopeDispose(() => chats.delete(chat))
}

/** A message was not sent, and its chat may have been left. */
export function tellElsewhere({ dialogId, ...message }: DialogMessage) {
  if ([...chats].some((chat) => chat.dialogId === dialogId && chat.isSeen())) return
  const name = usePlanStore().dialogById(dialogId)?.name
  messageError(`${name ? `发给“${name}”的` : ''}消息没有发出去：${getMsgSimpleDesc(message)}`)
}

loginTurn.on(() => {
  arrivals.forEach((stop) => stop())
  arrivals.clear()
  outboxes.clear()
})

/** Tells of a file what turns out meanwhile. */
export function tell(dialogId: number, id: number, news: FileContent) {
  const outbox = outboxOf(dialogId)
  if (!find(dialogId, id)) return
  const waiting = outbox.waiting.map((one) =>
    one.message.id === id && one.message.type === 'file'
      ? { ...one, message: { ...one.message, msg: { ...one.message.msg, ...news } } }
      : one,
  )
  outboxes.set(dialogId, { ...outbox, waiting })
}

export const find = (dialogId: number, id: number) =>
  outboxOf(dialogId).waiting.find(({ message }) => message.id === id)

export const giveUp = (dialogId: number, id: number) => keep(dialogId, drop(outboxOf(dialogId), id))
