import { get, path, post } from '../request'
import type { RecordPage } from './paging'

/** A project that the user belongs to. */
export interface ProjectEntry {
  projectId: string
  projectName: string
  /** The user's role: "1" sees the whole workbench, "0" a guest's, any other their own records. */
  identityType: string
  /** The user's membership in the project. */
  projectUserId: string
  /** The project's community. */
  commentId?: string
}

export interface UserProjects {
  defaultProject: {
    id: string
    projectName: string
    commentId?: string
    postName?: string
    projectCompanyName?: string
  }
  userProject: ProjectEntry[]
}

export interface DeviceTypeCount {
  typeCode: string
  total: number
}

export interface ProjectDetail {
  id: string
  projectName: string
  address: string
  /** The project's key on the site supervision platform. */
  supervise_unique_id: string
}

/** A project as its founder registered it: waiting ("0"), accepted ("1") or rejected ("2"). */
export interface ProjectApplicationRow {
  id: string
  projectName: string
  projectType: string
  checkStatus: string
  createTime: string
}

/** One of the five parties that answer for a project. */
export interface ResponsibleParty {
  type: string
  typeId: string
  name: string
  businessLicense: string
}

export interface ProjectAddress {
  address: string
  latitude: string
  longitude: string
  province?: string
  city?: string
  county?: string
}

export interface ProjectApplication {
  projectId: string
  projectName: string
  projectType: string
  projectTypeId: string
  projectLicence: string
  address: string
  createTime: string
  appBasicInformation: { projectName: string; projectType: string; startDate: string; endDate: string }
  appProjectFiveList: ResponsibleParty[]
  appProjectAddress: ProjectAddress
}

/** The projects of the signed-in user, and which of them is current. */
export const userProject = (ask: { pageSize: number }) => post<UserProjects>('/app-api/user/userProject', ask)

export const projectDetail = (projectId: string) =>
  post<ProjectDetail>(path`/app-api/project-apply/detail?projectId=${projectId}`)

/** Makes a project the user's current one. */
export const projectLoginBy = (projectId: string) => get(path`/app-api/user/changeProject/${projectId}`)

/** How many devices of each kind are online. */
export const equipmentOnline = (ask: { projectId: string }) =>
  post<DeviceTypeCount[]>('/app-api/project-equipment/new/online-device', ask)

export const projectList = ({ page, size }: { page: number; size: number }) =>
  post<RecordPage<ProjectApplicationRow>>(
    path`/app-api/project-apply/app_project_list?page=${page}&size=${size}`,
  )

export const projectInfo = (id: string) => post<ProjectApplication>(path`/app-api/project-apply/info/${id}`)

export const ProjectDelete = (projectIds: string[]) => post('/app-api/project-apply/delete', projectIds)
