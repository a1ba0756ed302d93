import type { Id } from '../records'
import type { PlanUserInfo, SystemConfig, UserBasic } from '../users/types'
import { post, read } from './request'

/** Whoever is signed in. */
export const currentUser = () => read.post<PlanUserInfo | null>('/api/users/info')
/** Sets what their record lacks; these calls don't ask for it once more. */
export const editUser = (change: { nickname?: string; tel?: string }) =>
  post('/api/users/editdata', change, { checkNick: false, checkTel: false })
export const usersBasic = (userId: readonly number[]) =>
  read.post<UserBasic[]>('/api/users/basic', { userId }, { skipAuthError: true })

export type Contact = UserBasic & { name?: string }

export interface ContactSearch {
  key: string
  planId: Id
  noPlanId: Id
  dialogId: Id
  bot: number
  disable: number
  take: number
  projectId: string
}

export const searchUsers = (search: ContactSearch) => read.post<Contact[] | null>('/api/users/search', search)

/** How a bot works. */
export interface BotSettings {
  /** How many days it keeps messages. */
  clear_day?: number
  webhook_url?: string
  system_name?: string
}

export const botInfo = (id: number) => read.post<BotSettings | null>('/api/users/bot/info', { id })
export const editBot = (bot: { id: number; name: string; avatar: string } & BotSettings) =>
  post<{ name: string; avatar: string }>('/api/users/bot/edit', bot)

export const systemSettings = () => read.post<SystemConfig | null>('/api/system/setting')
