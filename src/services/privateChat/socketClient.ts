/*
 * The client of the instant-messaging service, over a websocket. What a phone's own client would do can take its place
 * by `provideMessaging`. Each question has a number, which comes back with its answer; what others write comes without.
 */
import { connectAgain, openSocket, readBody, type Socket } from '@/platform/network'
import { foreground } from '@/platform/pages'
import type { MessagingClient, MessagingFailure, MessagingSetup, ServiceMessage } from './client'
import { newMessages, tokenRefused } from './client'

const patience = 15_000
/** The code with which the service closes the connection of a login that it doesn't take. */
const refusal = 4001

type Answer = { id: number; data?: unknown; errCode?: number }
type News = { messages: ServiceMessage[] }

interface Waiting {
  resolve: (data: never) => void
  reject: (failure: MessagingFailure) => void
  /** What is still to be sent, once there is a connection. */
  frame?: string
}

export function socketClient(): MessagingClient {
  let setup: MessagingSetup | undefined
  let login: { userID: string; token: string } | undefined
  let socket: Socket | undefined
  let ready = false
  let count = 0
  const waiting = new Map<number, Waiting>()
  let opened: Waiting | undefined

  const offline: MessagingFailure = { offline: true }

  function drop(reason: MessagingFailure, all = false) {
    ready = false
    for (const [id, { reject, frame }] of waiting) {
      // What has not gone out can wait for the next connection.
      if (frame && !all) continue
      waiting.delete(id)
      reject(reason)
    }
    opened?.reject(reason)
    opened = undefined
  }

  function hear(text: string | ArrayBuffer) {
    const frame = readBody(String(text)) as Answer | News | { ready: true }
    if ('ready' in frame) {
      ready = true
      sendWaiting()
      opened?.resolve(undefined as never)
      opened = undefined
    } else if ('messages' in frame) {
      // The service sends again what nobody says to have stored.
      const stored = (ids: string[]) => void socket?.send(JSON.stringify({ call: 'stored', data: ids }))
      newMessages.emit({ messages: frame.messages, stored })
    } else {
      const asked = waiting.get(frame.id)
      waiting.delete(frame.id)
      if (frame.errCode) asked?.reject({ errCode: frame.errCode })
      else asked?.resolve(frame.data as never)
    }
  }

  function connect() {
    const own = login
    if (!own || !setup) return
    const query = new URLSearchParams({ ...own, platformID: String(setup.platformID) })
    const current = openSocket(`${setup.wsAddr}/msg_gateway?${query}`, {
      message: hear,
      close(code) {
        if (socket !== current) return
        socket = undefined
        // Whoever has asked for the login hears of a refusal by its failure.
        const isAsked = !!opened
        drop(code === refusal ? { errCode: 1501 } : offline)
        if (code !== refusal) connectAgain(() => login === own && !socket && connect())
        else if (!isAsked) tokenRefused.emit()
      },
    })
    socket = current
  }

  function hangUp() {
    const last = socket
    socket = undefined
    last?.close()
  }

  function sendWaiting() {
    for (const one of waiting.values()) if (one.frame && socket?.send(one.frame)) one.frame = undefined
  }

  function ask<T>(call: string, data?: unknown): Promise<T> {
    return new Promise((resolve, reject) => {
      const id = ++count
      const asked: Waiting = { resolve, reject, frame: JSON.stringify({ id, call, data }) }
      waiting.set(id, asked)
      setTimeout(() => {
        if (!waiting.delete(id)) return
        reject(offline)
        // A connection that takes questions and answers none is dead.
        if (!asked.frame) socket?.close()
      }, patience)
      if (ready) sendWaiting()
    })
  }

  // A line may have died in the pocket. Whoever comes back hears nothing then, until a question gets no answer.
  foreground.on((front) => {
    if (front && ready) ask('getSelfInfo').catch((reason) => console.warn('The line was dead:', reason))
  })

  return {
    init: async (given) => ((setup = given), true),
    isLoggedIn: async () => ready,
    login(userID, token) {
      login = { userID, token }
      hangUp()
      drop(offline)
      return new Promise<void>((resolve, reject) => {
        opened = { resolve: resolve as Waiting['resolve'], reject }
        connect()
      })
    },
    async logout() {
      login = undefined
      hangUp()
      drop(offline, true)
    },
    async loadStore() {
      const { loadAll, provideService } = await import('@/store/modules/messaging')
      provideService(ask)
      await loadAll()
    },
    checkFriend: (userID) => ask<boolean>('checkFriend', userID),
    send: (message) => ask<ServiceMessage>('sendMessage', message),
    ask,
  }
}
