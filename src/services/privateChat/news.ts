import { shallowRef } from 'vue'
import { loginTurn, thisLogin } from '@/session'
import { BD } from './history/database'
import * as history from './history'

const nothing: history.News = { unread: 0 }
/** What the private chats have to tell, wherever the person is in the app. */
export const privateNews = shallowRef(nothing)
loginTurn.on(() => (privateNews.value = nothing))

/** The account is deleted: nobody will read them again. */
export async function forgetChats(own: string) {
  const [tables = []] = await BD.run(history.tablesOf(own))
  await BD.run(...history.drop(tables))
}

export async function renewNews(own: string) {
  const same = thisLogin()
  const rows = (await BD.run(...history.conversations(own))).at(-1) ?? []
  if (same()) privateNews.value = history.newsIn(history.asConversations(rows))
}
