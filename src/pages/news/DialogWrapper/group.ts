import { strExists } from '@/functions/values'
import type { DialogRecord, UserBasic } from '@/store/modules/plan'
import type { DialogMember } from '@/store/modules/plan/api/dialogs'

/* Who belongs to a group, and who may change that. */

const kinds: Record<string, string> = {
  department: '部门群组',
  plan: '计划群组',
  task: '任务群组',
  user: '个人群组',
  all: '全员群组',
  okr: 'OKR群组',
}
export const kindOf = ({ groupType = 'user' }: Partial<DialogRecord>) => kinds[groupType] ?? '未知'

const owners: Record<string, string> = { department: '部门', plan: '计划', task: '任务负责人' }
/** What somebody who is added to a group does not become part of. */
export const notAlso = ({ groupType = 'user' }: Partial<DialogRecord>) => owners[groupType]

interface Me {
  userId: number
  isAdmin: boolean
}

export function mayAdd({ groupType, ownerId = 0 }: Partial<DialogRecord>, { userId, isAdmin }: Me): boolean {
  const isFree = !ownerId || ownerId === userId
  return groupType === 'all' ? isAdmin && isFree : isFree
}

export function mayRemove(
  { groupType, ownerId = 0 }: Partial<DialogRecord>,
  member: DialogMember,
  { userId, isAdmin }: Me,
): boolean {
  if (member.userId === ownerId) return false
  return groupType === 'all' ? isAdmin : ownerId === userId || member.inviter === userId
}

/** The owner first, then the others as they came. Those without a name are found by any search. */
export function membersShown(
  members: readonly DialogMember[],
  ownerId: number | undefined,
  key: string,
  basicOf: (userId: number) => UserBasic | undefined,
): DialogMember[] {
  const fits = ({ userId }: DialogMember) => {
    const { nickname, email } = basicOf(userId) ?? {}
    return !key || !nickname || strExists(nickname, key) || strExists(email ?? '', key)
  }
  const rank = ({ userId, createTime }: DialogMember) => (userId === ownerId ? '' : (createTime ?? '~'))
  return members.filter(fits).sort((a, b) => (rank(a) < rank(b) ? -1 : rank(a) > rank(b) ? 1 : 0))
}
