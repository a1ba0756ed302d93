import { toast } from '@/platform/feedback'
import { push } from '@/platform/pages'
import { appFirend, type Friend } from '@/utils/api/friends'
import { stillHere } from '@/utils/app'
import { messaging } from './client'

/** Somebody's name in instant messaging, and how the chat shows them. */
export interface ChatPartner {
  userCode: string
  name: string
  avater?: string | null
}

/** A friend as the main server has them. */
export async function friendOf(userCode: string): Promise<Friend | undefined> {
  for (let pageNum = 1, left = 1; left > 0; pageNum++) {
    const { data } = await appFirend({ pageNum, pageSize: 100, friendName: '' })
    const friend = data?.record?.find(({ id }) => id === userCode)
    if (friend) return friend
    left = data?.record?.length ? data.total - pageNum * 100 : 0
  }
  return undefined
}

/** Friends are those who follow each other. The main server knows as well, while the messaging service can't be asked. */
export async function isFriend(userCode: string): Promise<boolean> {
  const known = await messaging()
    ?.checkFriend(userCode)
    .catch(() => undefined)
  return known ?? !!(await friendOf(userCode))
}

/** Opens the private chat with a friend, above the page or with `redirect` in its place. */
export async function openPrivateChat(partner: ChatPartner, open = push) {
  const here = stillHere()
  const friends = await isFriend(partner.userCode)
  if (!here()) return
  if (!friends) return toast('您还未关注ta，请先关注')
  const { userCode: id, name, avater } = partner
  open('/pages/chatWindow/index', { id, name, avater })
}
