import { defineStore } from 'pinia'
import { computed } from 'vue'
import { usePlanStore } from '../plan'

/** Nothing uses this yet: the conversations with the assistant, for whoever needs nothing else of the plan store. */
export const useAiMessageStore = defineStore('aiMessage', () => {
  const plan = usePlanStore()
  return {
    getMessageList: computed(() => plan.messageList),
    getMessageParams: computed(() => plan.messageParams),
    getHasMore: computed(() => plan.hasMore),
    getIsLoading: computed(() => plan.isLoading),
    getIsInitLoading: computed(() => plan.isInitLoading),
    getAiUnreadTotal: computed(() => plan.aiUnreadTotal || undefined),
    fetchMessageList: plan.fetchMessageList,
    fetchAiUnreadTotal: plan.fetchAiUnreadTotal,
    updateConversationUnread: plan.updateConversationUnread,
  }
})
