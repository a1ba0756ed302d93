import { topic } from '@/platform/events'
import type { UserBasic } from './types'

/** Somebody's basic record is new, or they came online or went. */
export type UserNews =
  { type: 'cache'; data: UserBasic } | { type: 'line'; data: { userId: number; online: boolean } }

export const userActive = topic<UserNews>('userActive')
