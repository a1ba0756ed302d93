import type { JoinInvitation } from '@/utils/api/joinCodes'

/** What a code invites to: a company, one of its departments, or a project whose companies can be chosen from. */
export type JoinKind = 'quickMark' | 'company' | 'project'

interface Unit {
  id?: string
  name?: string
}

export interface Join {
  /** What the form sends besides what is filled in. */
  about: {
    toUserName?: string
    toUserPhone?: string
    toUserId?: string
    /** Who invited them. */
    userId?: string
    projectId: string
    commentId: string
  }
  inviter?: string
  company: Unit & { type?: string }
  department: Unit
}

/** The three codes tell the same under names of their own. */
export function readJoin(kind: JoinKind, invitation: JoinInvitation): Join {
  const { projectId, commentId, userName, userId, deptId, deptName } = invitation
  if (kind === 'quickMark') {
    const { toUserName, toUserPhone, toUserId, projectCompanyId, projectCompanyName, projectCompanyType } =
      invitation
    return {
      about: { toUserName, toUserPhone, toUserId, userId, projectId, commentId },
      inviter: userName,
      company: { id: projectCompanyId, name: projectCompanyName, type: projectCompanyType },
      department: {},
    }
  }
  const { mobile, appUserId, inviterId, companyId, companyName, companyType } = invitation
  return {
    about: {
      ...{ toUserName: userName, toUserPhone: mobile, toUserId: appUserId },
      ...{ userId: inviterId, projectId, commentId },
    },
    company: kind === 'company' ? { id: companyId, name: companyName, type: companyType } : {},
    department: { id: deptId, name: deptName },
  }
}
