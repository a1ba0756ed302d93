/*
 * Keeps the record of the signed-in person, from which the conversation store takes the user id. A
 * failed request is caught here: the earlier record stays, a toast appears, and the caller sees no
 * rejection.
 */
import { defineStore } from 'pinia'
import { toast } from '@/platform/feedback'
import type { ServiceRecord } from './contact'
import { askService } from './service'

/** Whoever is signed in, as the instant-messaging service knows them. */
export const useUserStore = defineStore('user', {
  state: () => ({ selfInfo: {} as ServiceRecord }),
  getters: { storeCurrentUserID: ({ selfInfo }) => selfInfo.userID },
  actions: {
    async getSelfInfo() {
      try {
        this.selfInfo = (await askService<ServiceRecord>('getSelfInfo')) ?? {}
      } catch (failure) {
        console.warn('The service told nothing of the user:', failure)
        toast('获取个人信息失败')
      }
    },
    updateBusinessInfo() {
      // The same fields in a new object, so watchers of `selfInfo` run.
      this.selfInfo = { ...this.selfInfo }
    },
  },
})
