/*
 * What the instant-messaging service knows of whoever is signed in. No page reads it yet: the chats work from the
 * phone's own history, and these stores load with them.
 */
import { useContactStore, type ContactList } from './contact'
import { useConversationStore } from './conversation'
import { useUserStore } from './user'

export { useContactStore } from './contact'
export { useConversationStore } from './conversation'
export { filterPreviewImage, useMessageStore } from './message'
export { provideService } from './service'
export { useUserStore } from './user'

const lists: ContactList[] = [
  'friendList',
  'groupList',
  'blackList',
  'recvFriendApplications',
  'sentFriendApplications',
  'recvGroupApplications',
  'sentGroupApplications',
]

/** Loads everything side by side. A list that doesn't come stays as it was. */
export async function loadAll(): Promise<void> {
  const { load } = useContactStore()
  await Promise.allSettled([
    useUserStore().getSelfInfo(),
    useConversationStore().getConversationList(),
    ...lists.map((list) => load(list)),
  ])
}
