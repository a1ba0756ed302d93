import { log } from '@/functions/log'
import { mainUrl } from '@/functions/addresses'
import { connectAgain, openSocket, type Socket } from '@/platform/network'
import { token } from '@/session'
import { language } from '@/static/language'
import { socketToken } from '../calls/access'
import { onEraEnd } from '../calls/era'
import { CallFailure } from '../calls/failure'
import { isPersonKnown, state } from '../state'
import { catchUp } from '../users/basicData'
import { getUserInfo } from '../users/person'
import { receive } from './frames'

let socket: Socket | undefined
/** When it was opened, in milliseconds. */
let openedAt = 0
/** Calls off the next try. */
let callOff = () => {}

function close(reason: string) {
  callOff()
  const old = socket
  socket = undefined
  old?.close(1000, reason)
}

function connectLater() {
  callOff()
  callOff = connectAgain(websocketConnection)
}

function open() {
  callOff()
  openedAt = Date.now()
  const query = new URLSearchParams({ action: 'web', token: socketToken(), language })
  const own = openSocket(`${mainUrl('ws')}?${query}`, {
    open() {
      if (own !== socket) return
      state.wsOpenNum++
      void catchUp()
    },
    message(text) {
      if (own === socket && typeof text === 'string')
        receive(text, (frame) => own.send(JSON.stringify(frame)))
    },
    close(code) {
      if (own !== socket) return
      log('The plan socket closed:', code)
      socket = undefined
      connectLater()
    },
  })
  socket = own
}

/** The app's start, a login and the first page ask one after the other: so new a socket serves them all. */
const isNew = () => socket && Date.now() - openedAt < 10_000

/**
 * Opens the socket anew. While the person is not known to the plan server it first learns who they are; a login
 * that the server refuses, or doesn't know, is not tried again.
 */
export async function websocketConnection(): Promise<void> {
  if (isNew() && isPersonKnown()) return
  close('Reconnect')
  if (!token()) return
  if (isPersonKnown()) return open()
  const { code } = await getUserInfo().then(
    () => ({ code: 200 }),
    (failure: unknown) => (failure instanceof CallFailure ? failure : { code: 0 }),
  )
  // Whoever else called meanwhile waited for the same person.
  if (socket) return
  if (code === 200) open()
  else if (![301, 401, 404].includes(code)) connectLater()
}

onEraEnd((over) => {
  if (over !== 'person') return
  close('Logout')
  // Another person may have taken over the login; without one nothing comes of it.
  connectLater()
})
