/*
 * Keeps the conversations loaded so far, what is currently open, and an unread count. The actions
 * ask through `askService` and put the answer into the state; only the loading of the list catches
 * a failure, the others pass the rejection on. The contact store also writes `currentGroup`, when
 * an update concerns that group.
 */
import { defineStore } from 'pinia'
import type { ServiceRecord } from './contact'
import { without } from './lists'
import { useUserStore } from './user'
import { askService } from './service'

const slice = 10

/** The conversations as the instant-messaging service has them. The phone's own history is another thing. */
export const useConversationStore = defineStore('conversation', {
  state: () => ({
    conversationList: [] as ServiceRecord[],
    currentConversation: {} as ServiceRecord,
    currentGroup: {} as ServiceRecord,
    currentMemberInGroup: {} as ServiceRecord,
    unReadCount: 0,
  }),
  actions: {
    // Without `reset` it goes on where the list ends: with 10 loaded it asks from offset 10 and
    // appends. The caller gets only the new slice, and an empty array after a failure.
    async getConversationList(reset = true): Promise<ServiceRecord[]> {
      const offset = reset ? 0 : this.conversationList.length
      try {
        const next =
          (await askService<ServiceRecord[]>('getConversationList', { offset, count: slice })) ?? []
        this.conversationList = reset ? next : [...this.conversationList, ...next]
        return next
      } catch {
        this.conversationList = []
        return []
      }
    },
    async getCurrentGroup(groupID: string) {
      // An empty or missing answer gives an empty record.
      const [group = {}] = (await askService<ServiceRecord[]>('getGroups', [groupID])) ?? []
      this.currentGroup = group
    },
    async getCurrentMemberInGroup(groupID: string) {
      // The user store must have its `selfInfo` by now, or the id is undefined.
      const userIDs = [useUserStore().selfInfo.userID]
      const [member = {}] = (await askService<ServiceRecord[]>('getMembers', { groupID, userIDs })) ?? []
      this.currentMemberInGroup = member
    },
    async getUnReadCount() {
      // A count of 0 is taken over; only null or undefined keeps the old one.
      this.unReadCount = (await askService<number>('getUnReadCount')) ?? this.unReadCount
    },
    delConversationByCID(conversationID: string) {
      this.conversationList = without(this.conversationList, 'conversationID', { conversationID })
    },
    updateCurrentMemberInGroup(member: ServiceRecord) {
      const { groupID, userID } = this.currentMemberInGroup
      // Both ids must match, as the same person can be a member of other groups.
      if (groupID === member.groupID && userID === member.userID) this.currentMemberInGroup = { ...member }
    },
    resetConversationState() {
      Object.assign(this, { currentMemberInGroup: {}, currentGroup: {}, currentConversation: {} })
    },
  },
})
