/* Private messages as they come and go: from the service into the phone's history, and from there to the pages. */
import { notify, vibrate } from '@/platform/device'
import { topic } from '@/platform/events'
import { offerNotice } from '@/platform/offers'
import { openPaths, writeQuery } from '@/platform/pages'
import { $checkLogin, forThisLogin, loginTurn, userinfo } from '@/session'
import { uploadPhoto } from '@/utils/api/photos'
import { generateUniqueId } from '@/functions/values'
import { signInFirst } from '@/utils/request'
import { BD, full, untilRoom } from './history/database'
import * as history from './history'
import type { Kind, NewMessage, Peer } from './history'
import type { Statement } from './history/sqlite'
import { messaging, messagingStarted, type ServiceMessage } from './client'

/** The history with somebody has changed: the id of the other, or none when it may be anybody's. */
export const historyChanged = topic<string | undefined>('historyChanged')

/** The person's name at the service, by which their chats are kept. */
export function ownId(): string {
  if (!$checkLogin()) throw signInFirst
  return userinfo.value?.userCode ?? ''
}

const kinds: Record<number, Kind> = { 101: 'TEXT', 102: 'IMAGE', 110: 'QRCODE_LINK' }
const contentTypes = { TEXT: 101, IMAGE: 102, QRCODE_LINK: 110 } as const
type Sendable = keyof typeof contentTypes

/** News of the service about friends, which nobody reads. */
const friendAdded = 1201

/** A message of the service, as the history has it. */
export const rowOf = (message: ServiceMessage): NewMessage => ({
  id: message.serverMsgID,
  msgType: message.contentType > 1200 ? '3' : '1',
  type: kinds[message.contentType] ?? 'ALERT',
  content: kinds[message.contentType] ? message.content : '',
  sendtype: '',
  name: message.senderNickname ?? 'undefined',
  portrait: message.senderFaceUrl || 'undefined',
  time: message.sendTime,
})
const senderOf = ({ sendID, senderNickname, senderFaceUrl }: ServiceMessage): Peer => ({
  id: sendID,
  name: senderNickname || sendID,
  avater: senderFaceUrl,
})

/** What is being stored. While the phone has no room, the service sends it again with each connection. */
const storing = new Set<string>()
loginTurn.on(() => storing.clear())

/** Stores statements as soon as the phone has room for them. */
async function store(statements: readonly Statement[]): Promise<void> {
  try {
    await BD.run(...statements)
  } catch (failure) {
    if (!full.value) throw failure
    await forThisLogin(untilRoom())
    await store(statements)
  }
}

/** Stores what came together in one go, and only then tells the service that it may forget it. */
export async function receive(messages: readonly ServiceMessage[], stored: (ids: string[]) => void) {
  const own = ownId()
  const mine = messages.filter(({ recvID, serverMsgID }) => recvID === own && !storing.has(serverMsgID))
  if (!mine.length) return
  const ids = mine.map(({ serverMsgID }) => serverMsgID)
  const shown = mine.filter(({ contentType }) => contentType !== friendAdded)
  ids.forEach((id) => storing.add(id))
  try {
    if (shown.length) await store(shown.flatMap((one) => history.received(own, senderOf(one), rowOf(one))))
    stored(ids)
  } finally {
    ids.forEach((id) => storing.delete(id))
  }
  if (!shown.length) return
  for (const sender of new Set(shown.map(({ sendID }) => sendID))) historyChanged.emit(sender)
  vibrate('long')
  const last = shown.at(-1)!
  const { id, name } = senderOf(last)
  const text = history.previewOf(rowOf(last))
  const page = `/pages/chatWindow/index?${writeQuery({ id, name })}`
  // The list shows it by itself.
  if (text && openPaths().at(-1) !== 'pages/circle/message/PrivateLetter')
    offerNotice({ title: name, text, page, of: { id }, passes: true })
  if (document.hidden) void notify({ title: name, text, target: page })
}

/** What is on its way, by its id in the history. */
const sending = new Set<string>()
export const isSending = (id: string) => sending.has(id)

/**
 * Sends to a friend. The message stands in the history at once, as failed until the service has it; `failed` is one
 * that is sent again. It rejects where the phone can't keep the message: then it isn't sent either.
 */
export async function sendPrivate(
  peer: Peer,
  type: Sendable,
  content: string,
  failed?: string,
): Promise<boolean> {
  const own = ownId()
  const id = failed ?? generateUniqueId(15)
  const { name = '', avater } = userinfo.value ?? {}
  const row: NewMessage = {
    ...{ id, msgType: '2', type, content, sendtype: 'error', name, portrait: avater || 'undefined' },
    time: Date.now(),
  }
  sending.add(id)
  let isKept = false
  try {
    await BD.run(...history.written(own, peer, row))
    isKept = true
    historyChanged.emit(peer.id)
    const client = messaging() ?? (await forThisLogin(messagingStarted))
    const isFile = type === 'IMAGE' && !content.includes('http')
    const sent = isFile ? await uploadPhoto(content) : content
    const message = await forThisLogin(
      client.send({
        ...{ clientMsgID: id, recvID: peer.id, contentType: contentTypes[type], content: sent },
        offlinePushInfo: {
          title: `${name}向你发送了一条信息`,
          desc: history.previewOf({ type, content }),
          iOSPushSound: '+1',
          iOSBadgeCount: true,
        },
      }),
    )
    await BD.run(history.delivered(own, peer.id, id, { content: sent, time: message.sendTime }))
    return true
  } catch (failure) {
    if (!isKept) throw failure
    console.warn('A private message was not sent:', failure)
    return false
  } finally {
    sending.delete(id)
    historyChanged.emit(peer.id)
  }
}
