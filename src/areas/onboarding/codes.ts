/*
 * Asks the server for a fresh invitation and turns the answer into the text of a QR code, with the
 * names to show beside it. A page picks the function by its kind of join and passes its own query.
 * Nothing is kept between calls, and a failed request rejects to the caller.
 */
import type { Query } from '@/platform/pages'
import { userinfo } from '@/session'
import { inviteURL } from '@/settings'
import { CompanyCreateQrcode, createQrcode, createQuickMark } from '@/utils/api/joinCodes'
import type { JoinKind } from './join'

/** For how many days a code holds. */
export const expire = 30

export interface JoinQrCode {
  /** What the code says to whoever scans it. */
  text: string
  projectName?: string
  companyName?: string
  createTime?: string | number
}

/** Each asks the server for a new invitation, from what its page was told. */
export const codes: Record<JoinKind, (query: Query) => Promise<JoinQrCode>> = {
  // Ids missing from the query go out as empty strings, while a missing `projectCompanyType` stays
  // undefined.
  async quickMark({ projectId = '', projectCompanyId = '', commentId = '', projectCompanyType }) {
    const ask = { projectCompanyId, commentId, projectId, projectCompanyType, expire }
    const {
      expie,
      key,
      createTime,
      projectName,
      projectCompanyName: companyName,
    } = (await createQuickMark(ask)).data
    // JSON instead of a link, and names and time come from the server's answer, not from the
    // query.
    return { text: JSON.stringify({ expie, key }), projectName, companyName, createTime }
  },
  async project({ projectId = '', projectName, companyName }) {
    const { data } = await createQrcode({ projectId, expire, inviterId: userinfo.value?.id ?? '' })
    return { text: `${inviteURL}/#/app?key=${data.key}`, projectName, companyName }
  },
  async company({ projectId = '', companyId = '', companyDeptId = '', projectName, companyName }) {
    const unit = { projectCompanyId: companyId, projectDeptId: companyDeptId }
    const { data } = await CompanyCreateQrcode({ projectId, ...unit, inviterId: '', expire })
    return { text: `${inviteURL}/#/app?objKey=${data.key}`, projectName, companyName }
  },
}
