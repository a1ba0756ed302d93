import { defineStore } from 'pinia'
import { useConversationStore } from './conversation'
import { added, renewed, updated } from './lists'
import { askService } from './service'

export type ServiceRecord = Record<string, unknown>

/** Each list: what the service calls it, and the field by which its records are known. */
const lists = {
  friendList: ['getFriendList', 'userID'],
  blackList: ['getBlacklist', 'userID'],
  groupList: ['getGrouplist', 'groupID'],
  recvFriendApplications: ['getRecvFriendApplications', 'fromUserID'],
  sentFriendApplications: ['getSentFriendApplications', 'toUserID'],
  recvGroupApplications: ['getRecvGroupApplications', 'userID'],
  sentGroupApplications: ['getSentGroupApplications', 'groupID'],
} as const
export type ContactList = keyof typeof lists

interface Change<T = ServiceRecord> {
  record: T
  isRemove?: boolean
}

/** The friends, groups and applications of whoever is signed in, as the instant-messaging service tells them. */
export const useContactStore = defineStore('contact', {
  state: () => ({
    friendList: [] as ServiceRecord[],
    blackList: [] as ServiceRecord[],
    groupList: [] as ServiceRecord[],
    recvFriendApplications: [] as ServiceRecord[],
    sentFriendApplications: [] as ServiceRecord[],
    recvGroupApplications: [] as ServiceRecord[],
    sentGroupApplications: [] as ServiceRecord[],
    unHandleFriendApplicationNum: 0,
    unHandleGroupApplicationNum: 0,
  }),
  actions: {
    /** Asks for a list anew. After a failure the old one stands. */
    async load(list: ContactList) {
      this[list] = (await askService<ServiceRecord[]>(lists[list][0])) ?? this[list]
    },
    /** Somebody or something new; an application takes the place of an earlier one from the same side. */
    push(list: ContactList, record: ServiceRecord) {
      const put = list.endsWith('Applications') ? renewed : added
      this[list] = put(this[list], lists[list][1], record)
    },
    update(list: ContactList, { record, isRemove }: Change) {
      this[list] = updated(this[list], lists[list][1], record, isRemove)
      const conversation = useConversationStore()
      const isCurrent = list === 'groupList' && conversation.currentGroup.groupID === record.groupID
      if (isCurrent) conversation.currentGroup = { ...record }
    },
  },
})
