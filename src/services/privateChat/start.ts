import { BD } from './history/database'
import { messaging, newMessages, provideMessaging, type MessagingClient } from './client'
import { receive } from './messages'
import { socketClient } from './socketClient'

let listens = false

/** The client of the service, with the phone's history behind it. */
export function startClient(): MessagingClient {
  if (!listens) {
    listens = true
    BD.openSqlite()
    newMessages.on(({ messages, stored }) => {
      receive(messages, stored).catch((failure) => console.error('Messages were not stored:', failure))
    })
  }
  if (!messaging()) provideMessaging(socketClient())
  return messaging()!
}
