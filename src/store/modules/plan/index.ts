import { defineStore } from 'pinia'
import { computed, ref, shallowReactive, shallowRef } from 'vue'
import { useProjectStore } from '../project'
import { shell } from './shell'
import type { DialogRecord, ProjectMembership, UserBasic } from './types'

export { userActive, type UserNews } from './topics'
export type * from './types'

/** The messaging client: who is signed in to the plan server, and the caches of what it sent. */
export const usePlanStore = defineStore('plan', () => {
  const userId = ref(0)
  const userToken = ref('')
  const project = useProjectStore()
  const identityType = computed(() => project.current?.identityType ?? '')
  const appDefaultProject = computed((): ProjectMembership => project.current ?? {})
  const appUserProject = computed((): readonly ProjectMembership[] => project.entries ?? [])
  const cacheDialogs = shallowRef<readonly DialogRecord[]>([])
  const cacheUserBasic = shallowRef<readonly UserBasic[]>([])
  const aiUnreadTotal = ref(0)
  /** The avatars on screen, by their instance. */
  const userAvatar = shallowReactive<Record<string, { userid: number | string }>>({})

  async function init(): Promise<void> {}
  async function websocketConnection(): Promise<void> {}
  async function getUserInfo(): Promise<void> {}
  /** Empties the caches; `keep` is the record of the plan-server user that stays. */
  async function handleClearCache(_keep?: object): Promise<void> {}
  async function logout(): Promise<void> {}
  async function getUserBasic(_ask?: { userId: number | string }): Promise<void> {}
  /** The one-to-one conversation with somebody, opened on the server when there is none yet. */
  async function openDialogUserid(userId: number | string): Promise<DialogRecord> {
    throw new Error(`No dialog with ${userId}`)
  }

  return {
    ...shell,
    userId,
    userToken,
    identityType,
    appDefaultProject,
    appUserProject,
    cacheDialogs,
    cacheUserBasic,
    aiUnreadTotal,
    userAvatar,
    init,
    websocketConnection,
    getUserInfo,
    handleClearCache,
    logout,
    getUserBasic,
    openDialogUserid,
  }
})
