import { read } from '../request'
import type { ListPage } from './paging'

/** Somebody who works on the current project. */
export interface Contact {
  id: string
  /** Their id on the plan server. */
  baseUserId: number
  baseUserName: string
  baseUserHeadImg: string | null
  baseUserPhoneNo: string | null
  deptName: string | null
  /** Their company; the field is spelled so. */
  compantName: string | null
}

/** The people of the project. */
export const MailuserList = (ask: { userName?: string }) =>
  read.post<ListPage<Contact>>('/project-api/project-user/list', ask)
