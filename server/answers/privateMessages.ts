import type { OutgoingMessage, ServiceMessage } from '@/services/privateChat/client'
import { channels as websockets, type Channel } from '../answers.ts'
import { withOrigin } from '../ask.ts'
import { people, type Person } from '../site/people.ts'
import {
  answerFor,
  areFriends,
  connect,
  deliver,
  isSignedIn,
  personByCode,
  stored,
} from '../site/privateMessages.ts'

const userOf = ({ userCode, name, avater }: Person) => ({ userID: userCode, nickname: name, faceURL: avater })
const notFriends = 1303

/** What a phone asks the instant-messaging service for; a number is the code of a refusal. */
const calls: Record<string, (me: Person, data: unknown) => unknown> = {
  checkFriend(me, userCode) {
    const other = personByCode(userCode)
    return !!other && areFriends(me, other)
  },
  sendMessage(me, data): ServiceMessage | number {
    const { recvID, contentType, content, clientMsgID } = data as OutgoingMessage
    const friend = personByCode(recvID)
    if (!friend || !areFriends(me, friend)) return notFriends
    const message = deliver(me, friend, contentType, content, clientMsgID)
    if (!isSignedIn(friend)) answerFor(friend, me)
    return message
  },
  stored: (me, ids) => stored(me, ids as string[]),
  getSelfInfo: userOf,
  getFriendList: (me) => people.filter((one) => areFriends(me, one)).map(userOf),
}

/** The gateway of the instant-messaging service. */
const gateway: Channel = (socket, { guest, query, origin }) => {
  if (!guest || guest.userCode !== query.userID) return socket.close(4001, 'token无效')
  const tell = (frame: unknown) => socket.send(withOrigin(JSON.stringify(frame), origin))
  tell({ ready: true })
  const leave = connect(guest, (messages) => tell({ messages }))
  socket.on('close', leave)
  socket.on('message', (text) => {
    const { id, call, data } = JSON.parse(String(text)) as { id?: number; call: string; data?: unknown }
    const answer = (calls[call] ?? (() => []))(guest, data)
    if (id) tell(typeof answer === 'number' ? { id, errCode: answer } : { id, data: answer })
  })
}

export const channels = websockets({ '/msg_gateway': gateway })
