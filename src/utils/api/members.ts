import { post, read } from '../request'
import type { PageRequest } from './paging'

/** Somebody in the community of a project. */
export interface CommunityMember {
  /** The person's record among the project's personnel. */
  id: string
  /** Their account in the app, if they have one. */
  userId: string
  communityUserId: string
  projectUserId: string
  userCode: string
  personnelName: string
  headPic: string
  dept: string
  postName: string
  phone: string
  companyName: string
  idCardNo: string
}

export interface MemberSearch extends PageRequest {
  projectId: string
  companyId?: string
  deptId?: string
  /** Looks in the names of companies and people. */
  companyOrPerName?: string
  sortType?: 'time' | ''
  personnelName?: string
  /** "是": only people with a photo of their face; "否": only people without. */
  headportrait?: string
  userName?: string
}

export interface MemberPage {
  data: CommunityMember[] | null
  count: number
  totalPage: number
}

/** Filters that aren't set go along empty. */
const everybody = { companyId: '', deptId: '', companyOrPerName: '', sortType: '', personnelName: '' }

export const personnel = (ask: MemberSearch) =>
  read.post<MemberPage>('/app-api/community-user/personnel', { ...everybody, ...ask })

/** The companies that a project's members belong to. */
export const CommunityUser = (ask: PageRequest & { companyName: string; projectId: string }) =>
  read.post<{ records: { companyId: string; companyName: string }[]; count: number }>(
    '/app-api/community-user/company',
    ask,
  )

/** Sends the form of somebody who joins; the reply's `msg` is for them. */
export const CommunityUserSave = (form: object) => post('/app-api/community-user/save', form)

/** Rejects when the holder of an ID card can't be added to a community, such as a member. */
export const userExistsInCircle = (ask: { commentId: string; idCardNo: string }) =>
  read.post('/app-api/community-user/userExistsInCircle', ask)

/** Changes somebody's department, role, post or kind of work. */
export const personnelupdate = (form: {
  id: string
  deptId: string
  roleId?: string
  postName?: string
  workTypeId?: string
}) => post('/ad-api/api/v3/project/project-personnel/update', form)

/** Takes people off the site; both lists are joined by commas. */
export const OutsiteBatch = (ask: { projectId: string; idCardNos: string; communityUserIds: string }) =>
  post('/app-api/community-user/outsite-batch', ask)

/** The user leaves the community of a project. */
export const reqLogOut = (ask: { projectId: string; commentId: string }) =>
  post('/app-api/community-user/exitCommunity', ask)

/** What the user may do in a project: "enterManage", "exitManage", "organization". */
export const userauth = (ask: { projectId: string }) => read.post<string[]>('/app-api/user-auth/list', ask)
