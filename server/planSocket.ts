import { randomUUID } from 'node:crypto'
import type { Channel } from './answers.ts'
import { withOrigin } from './ask.ts'
import type { Person } from './site/people.ts'

/** What goes over the plan server's websocket, one record a frame. */
export type Frame = { type: string } & Record<string, unknown>

/** A phone with the app open. */
export interface Phone {
  readonly person: Person
  /** The name of this connection; uploads send it along as the header `fd`. */
  readonly fd: string
  tell(frame: Frame): void
}

interface Listener {
  open?: (phone: Phone) => void
  frame?: (phone: Phone, frame: Frame) => void
  close?: (phone: Phone) => void
}

const phones = new Set<Phone>()
const listeners: Listener[] = []

export const sockets = {
  isOnline: (person: Person) => [...phones].some((phone) => phone.person === person),
  /** Sends a frame to every phone of a person. One that isn't connected misses it. */
  tell(person: Person, frame: Frame) {
    for (const phone of phones) if (phone.person === person) phone.tell(frame)
  },
  tellAll(frame: Frame) {
    for (const phone of phones) phone.tell(frame)
  },
  /** Adds what a subsystem does when a phone connects, sends a frame or goes. */
  listen: (listener: Listener) => void listeners.push(listener),
}

function readFrame(text: string): Frame | undefined {
  try {
    const frame: unknown = JSON.parse(text)
    return typeof frame === 'object' && frame && 'type' in frame ? (frame as Frame) : undefined
  } catch {
    return undefined
  }
}

/** The plan server's websocket. */
export const planSocket: Channel = (socket, { guest, origin }) => {
  if (!guest) return socket.close(4001, 'token无效')
  const phone: Phone = {
    person: guest,
    fd: randomUUID(),
    tell: (frame) => socket.send(withOrigin(JSON.stringify(frame), origin)),
  }
  phones.add(phone)
  phone.tell({ type: 'open', data: { fd: phone.fd } })
  for (const { open } of listeners) open?.(phone)
  socket.on('message', (text) => {
    const frame = readFrame(String(text))
    if (frame) for (const listener of listeners) listener.frame?.(phone, frame)
  })
  socket.on('close', () => {
    phones.delete(phone)
    for (const { close } of listeners) close?.(phone)
  })
}
