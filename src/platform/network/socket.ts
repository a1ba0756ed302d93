export interface SocketEvents {
  open?(): void
  message(data: string | ArrayBuffer): void
  /** The connection is gone, or never came; heard once. */
  close?(code: number, reason: string): void
}

export interface Socket {
  /** Tells whether the connection took it. */
  send(data: string | ArrayBuffer): boolean
  close(code?: number, reason?: string): void
}

/** Opens a websocket. One that isn't open after a minute counts as closed. */
export function openSocket(url: string, events: SocketEvents): Socket {
  const socket = new WebSocket(url.replace(/^http/, 'ws'))
  socket.binaryType = 'arraybuffer'
  const patience = setTimeout(() => socket.close(), 60_000)
  socket.onopen = () => {
    clearTimeout(patience)
    events.open?.()
  }
  socket.onmessage = ({ data }: MessageEvent<string | ArrayBuffer>) => events.message(data)
  socket.onclose = ({ code, reason }) => {
    clearTimeout(patience)
    events.close?.(code, reason)
  }
  return {
    send(data) {
      const open = socket.readyState === WebSocket.OPEN
      if (open) socket.send(data)
      return open
    },
    close: (code, reason) => socket.close(code, reason),
  }
}
