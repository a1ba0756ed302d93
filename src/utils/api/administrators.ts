import { post, read } from '../request'

/** Somebody who may manage a project and its community. The numbers may come as texts. */
export interface ProjectAdministrator {
  projectUserId: string
  userId: string
  /** 1: leads the project. */
  isLeader: number | string
  /** 1: is the signed-in user. */
  isLoginId: number | string
  name: string
  avater: string
  /** 1 a man, 2 a woman. */
  gender: number | string
  age?: number
  postName?: string
  companyName?: string
}

export const reqQadministrationList = (ask: { projectId: string }) =>
  read.post<ProjectAdministrator[]>('/app-api/community-user/adminUserList', ask)

/** Takes the role of an administrator away. */
export const reqDelordel = (ask: { projectId: string; projectUserId: string }) =>
  post('/app-api/community-user/deleteAdmin', ask)

/** Somebody who could become an administrator. */
export interface OrdinaryMember {
  personnelId: string
  name: string
  avater: string
  gender: number | string
  postName?: string
  deptName?: string
}

export const reqCommonList = (ask: { projectId: string; userName: string }) =>
  read.post<OrdinaryMember[]>('/app-api/community-user/normalUserList', ask)

/** Makes a member an administrator. */
export const reqDelorAdd = (ask: { projectId: string; personnelId: string }) =>
  post('/app-api/community-user/addAdmin', ask)

/** Hands the community on to another administrator. */
export const reqUpdateOwner = (ask: { userId: string; projectId: string }) =>
  post('/app-api/community/change', ask)
