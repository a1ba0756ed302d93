import { randomUUID } from 'node:crypto'
import type { ContentType, ServiceMessage } from '@/services/privateChat/client'
import { followersOf } from './follows.ts'
import { invite } from './invitations.ts'
import { people, type Person } from './people.ts'
import { projectOf } from './projects.ts'

export const personByCode = (userCode: unknown) => people.find((one) => one.userCode === userCode)

/** One of them follows the other: then either of them can write, and be answered. */
export const areFriends = (one: Person, other: Person) =>
  followersOf(one).has(other) || followersOf(other).has(one)

/** What nobody has said to have stored yet, by person. */
const kept = new Map<Person, ServiceMessage[]>()
const keptFor = (person: Person) => {
  const messages = kept.get(person) ?? []
  kept.set(person, messages)
  return messages
}

type Phone = (messages: readonly ServiceMessage[]) => void
const phones = new Map<Person, Set<Phone>>()

export function connect(person: Person, phone: Phone): () => void {
  const own = phones.get(person) ?? new Set()
  phones.set(person, own.add(phone))
  const waiting = keptFor(person)
  if (waiting.length) phone(waiting)
  return () => void own.delete(phone)
}
export const isSignedIn = (person: Person) => !!phones.get(person)?.size

/** What came already, by the id that its sender gave it. */
const known = new Map<string, ServiceMessage>()

export function deliver(
  from: Person,
  to: Person,
  contentType: ContentType,
  content: string,
  clientId: string = randomUUID(),
): ServiceMessage {
  const before = known.get(clientId)
  if (before) return before
  const message: ServiceMessage = {
    serverMsgID: randomUUID(),
    sendID: from.userCode,
    recvID: to.userCode,
    senderNickname: from.name,
    senderFaceUrl: from.avater,
    sendTime: Date.now(),
    ...{ contentType, content },
  }
  known.set(clientId, message)
  keptFor(to).push(message)
  for (const phone of phones.get(to) ?? []) phone([message])
  return message
}

export function stored(person: Person, ids: readonly string[]) {
  kept.set(
    person,
    keptFor(person).filter(({ serverMsgID }) => !ids.includes(serverMsgID)),
  )
}

const replies = ['好的，收到。', '我在工地，晚点回复你。', '明天上午可以。', '麻烦发一张现场照片。']
let count = 0

/** A friend who isn't signed in answers after some seconds; now and then with an invitation. */
export function answerFor(absent: Person, to: Person) {
  const turn = ++count
  setTimeout(() => {
    if (turn % 4) return deliver(absent, to, 101, replies[turn % replies.length]!)
    const key = invite({ kind: 'quickMark', projectId: '2002', inviterId: absent.id })
    const tenHoursLater = new Date(Date.now() + 36_000_000).toISOString()
    deliver(absent, to, 110, JSON.stringify({ key, projectName: projectOf('2002')?.name, tenHoursLater }))
  }, 3000)
}
