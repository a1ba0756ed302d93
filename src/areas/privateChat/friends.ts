import { shallowRef } from 'vue'
import { usePagedList } from '@/composables/pagedList'
import { BD } from '@/services/privateChat/history/database'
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

/** Sends an invitation to friends. Answers with those whom it didn't reach; their chats offer it again. */
export async function invite(friends: readonly Friend[], invitation: string): Promise<Friend[]> {
  if (!BD.isOpen()) throw '聊天记录还没有打开，请稍后再试'
  const sent = await Promise.all(
    friends.map(({ id, friendName: name, avater }) =>
      sendPrivate({ id, name, avater }, 'QRCODE_LINK', invitation),
    ),
  )
  return friends.filter((_friend, at) => !sent[at])
}
