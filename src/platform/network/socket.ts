import { watch } from 'vue'
import { online } from './online'

export interface SocketEvents {
  open?(): void
  message(data: string | ArrayBuffer): void
  /** The connection is gone, or never came; heard once. */
  close?(code: number): void
}

export interface Socket {
  /** Tells whether the connection took it. */
  send(data: string | ArrayBuffer): boolean
  close(code?: number, reason?: string): void
}

/** A phone cuts the connections of an app that was away for longer, as a dead spot does, and may not say so. */
const longAway = 30_000
const pause = 3000

const sockets = new Set<Socket>()
/** What connects again when its pause is over. */
const waiting = new Set<() => void>()

const closeAll = () => [...sockets].forEach((socket) => socket.close())
const connectNow = () => [...waiting].forEach((connect) => connect())

let leftAt = Infinity
document.addEventListener('visibilitychange', () => {
  const back = !document.hidden
  if (back && Date.now() - leftAt > longAway) closeAll()
  if (back) connectNow()
  leftAt = back ? Infinity : Date.now()
})
// At once: whoever else hears of the network finds the dead ones closed.
watch(online, (back) => back && (closeAll(), connectNow()), { flush: 'sync' })

/** Opens a websocket. One that isn't open after a minute counts as closed. */
export function openSocket(url: string, events: SocketEvents): Socket {
  const connection = new WebSocket(url.replace(/^http/, 'ws'))
  connection.binaryType = 'arraybuffer'
  const socket: Socket = {
    send(data) {
      const open = connection.readyState === WebSocket.OPEN
      if (open) connection.send(data)
      return open
    },
    close(code, reason) {
      connection.close(code, reason)
      // Where nobody answers any more, the browser would tell only much later.
      end(1000)
    },
  }
  const patience = setTimeout(() => connection.close(), 60_000)
  function end(code: number) {
    clearTimeout(patience)
    if (sockets.delete(socket)) events.close?.(code)
  }

  connection.onopen = () => {
    clearTimeout(patience)
    events.open?.()
  }
  connection.onmessage = ({ data }: MessageEvent<string | ArrayBuffer>) => events.message(data)
  connection.onclose = ({ code }) => end(code)
  sockets.add(socket)
  return socket
}

/**
 * Connects again after a pause, or as soon as the app comes to the front or finds a network. Answers with what calls
 * that off.
 */
export function connectAgain(connect: () => unknown): () => void {
  const stop = () => {
    clearTimeout(timer)
    waiting.delete(now)
  }
  const now = () => {
    stop()
    connect()
  }
  const timer = setTimeout(now, pause)
  waiting.add(now)
  return stop
}
