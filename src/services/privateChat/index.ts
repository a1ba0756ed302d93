import { toast } from '@/platform/feedback'
import { push } from '@/platform/pages'
import { appFirend } from '@/utils/api/friends'
import { stillHere } from '@/utils/app'
import { messaging } from './client'

/** Somebody's name in instant messaging, and how the chat shows them. */
export interface ChatPartner {
  userCode: string
  name: string
  avater?: string | null
}

/** Friends are those who follow each other. The main server knows as well, while the messaging service can't be asked. */
export async function isFriend({ userCode, name }: ChatPartner): Promise<boolean> {
  const known = await messaging()
    ?.checkFriend(userCode)
    .catch(() => undefined)
  if (known !== undefined) return known
  const { data } = await appFirend({ pageNum: 1, pageSize: 100, friendName: name })
  return !!data?.record?.some(({ id }) => id === userCode)
}

/** Opens the private chat with a friend, above the page or with `redirect` in its place. */
export async function openPrivateChat(partner: ChatPartner, open = push) {
  const here = stillHere()
  const friends = await isFriend(partner)
  if (!here()) return
  if (!friends) return toast('您还未关注ta，请先关注')
  const { userCode: id, name, avater } = partner
  open('/pages/chatWindow/index', { id, name, avater })
}
