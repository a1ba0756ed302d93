import { shallowRef } from 'vue'
import { usePagedList } from '@/composables/pagedList'
import { reasonOf, toast } from '@/platform/feedback'
import { BD, full, noRoom } from '@/services/privateChat/history/database'
import { sendPrivate } from '@/services/privateChat/messages'
import { appFirend, type Friend } from '@/utils/api/friends'

/** The user's friends, by name. */
export function useFriends() {
  const friendName = shallowRef('')
  const friends = usePagedList(
    ({ number, size }) => appFirend({ friendName: friendName.value, pageNum: number, pageSize: size }),
    { of: friendName },
  )
  return { friendName, friends }
}

/**
 * Sends an invitation to friends. Nobody waits for it, as it may take long: it tells by itself whom it didn't reach, and
 * their chats offer it again.
 */
export function invite(friends: readonly Friend[], invitation: string) {
  if (!BD.isOpen()) throw '聊天记录还没有打开，请稍后再试'
  if (full.value) throw noRoom
  toast('正在发送中...')
  const sent = friends.map(({ id, friendName: name, avater }) =>
    sendPrivate({ id, name, avater }, 'QRCODE_LINK', invitation),
  )
  void Promise.all(sent).then(
    (reached) => {
      const missed = friends.filter((_friend, at) => !reached[at]).map(({ friendName }) => friendName)
      toast(missed.length ? `未能发给${missed.join('、')}，可在聊天中重发` : '已发送')
    },
    (failure) => toast(reasonOf(failure)),
  )
}
