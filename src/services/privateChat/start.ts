/*
 * Joins the client to the history: `receive` stores what arrives and emits `historyChanged`, which
 * makes `tell` renew the news.
 */
import { userinfo } from '@/session'
import { BD } from './history/database'
import { messaging, newMessages, provideMessaging, type MessagingClient } from './client'
import { historyChanged, receive } from './messages'
import { renewNews } from './news'
import { socketClient } from './socketClient'

let listens = false

function tell() {
  const own = userinfo.value?.userCode
  if (own) renewNews(own).catch((failure) => console.error('No word of the private chats:', failure))
}

/** The client of the service, with the phone's history behind it. */
export function startClient(): MessagingClient {
  // Later calls add no second set of listeners. They still renew the news for the current login,
  // and keep a client that was provided before.
  if (!listens) {
    listens = true
    BD.openSqlite()
    historyChanged.on(tell)
    newMessages.on(({ messages, stored }) => {
      receive(messages, stored).catch((failure) => console.error('Messages were not stored:', failure))
    })
  }
  tell()
  if (!messaging()) provideMessaging(socketClient())
  return messaging()!
}
