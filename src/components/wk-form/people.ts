import type { ExamineUser } from '@/utils/api/approvals'

/** Somebody who was chosen. */
export interface Chosen {
  userId: string
  realname: string
  img: string
}

/** People come from two servers, which call them by different fields. */
export const nameOf = (user?: Partial<ExamineUser> | null): string =>
  user?.realname || user?.userName || user?.username || user?.nickname || ''

export const personOf = (user: ExamineUser): Chosen => ({
  userId: String(user.userId),
  realname: nameOf(user),
  img: user.img || user.userimg || '',
})

/** Without their pictures, such as for a query or a table. */
export const namesOf = (users: readonly Partial<ExamineUser>[] | null | undefined, between = '，') =>
  (users ?? []).map(nameOf).filter(Boolean).join(between)
