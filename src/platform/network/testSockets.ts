import { vi } from 'vitest'

/** What the app opened, and how a test plays the server's end of it. */
export class TestSocket {
  static OPEN = 1
  readyState = 0
  /** Why it was closed; empty while it isn't. */
  closed = ''
  sent: unknown[] = []
  onopen = () => {}
  onclose = (_: { code: number }) => {}
  onmessage = (_: { data: string }) => {}

  constructor(readonly url: string) {}

  send = (text: string) => this.sent.push(JSON.parse(text))
  close(code = 1000, reason = 'closed') {
    this.closed = reason
    this.readyState = 3
    this.onclose({ code })
  }
  open() {
    this.readyState = 1
    this.onopen()
  }
  say = (frame: object) => this.onmessage({ data: JSON.stringify(frame) })
}

/** Plays all servers of a test's websockets. Gives those that the app opens, in order. */
export function testSockets(): TestSocket[] {
  const sockets: TestSocket[] = []
  const listed = class extends TestSocket {
    constructor(url: string) {
      super(url)
      sockets.push(this)
    }
  }
  vi.stubGlobal('WebSocket', listed)
  return sockets
}

/** The app goes to the back, or comes to the front. */
export function setHidden(hidden: boolean) {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden)
  document.dispatchEvent(new Event('visibilitychange'))
}
