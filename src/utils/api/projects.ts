import { get, path, post, read } from '../request'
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
  } | null
  userProject: ProjectEntry[] | null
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

/** A responsible party as the form has it; the server keeps the marks of the check too. */
export interface PartyForm {
  /** The name of its kind. */
  text1: string
  /** The id of its kind. */
  type: string
  name: string
  businessLicense: string
  /** The credit code is wrong, or was never checked where it must be. */
  error: boolean
  /** It went through the check. */
  bint: boolean
  tint: boolean
}

export interface ProjectForm extends Partial<Omit<ProjectAddress, 'latitude' | 'longitude'>> {
  /** The application that is changed. */
  id?: string
  name: string
  type: string
  startDate: string
  endDate: string
  /** The number of the construction permit. */
  projectLicence: string
  latitude: string | number
  longitude: string | number
  appProjectFiveApplyList: PartyForm[]
}

/** The projects of the signed-in user, and which of them is current. */
export const userProject = (ask: { pageSize: number }) =>
  read.post<UserProjects>('/app-api/user/userProject', ask)

export const projectDetail = (projectId: string) =>
  read.post<ProjectDetail>(path`/app-api/project-apply/detail?projectId=${projectId}`)

/** Makes a project the user's current one. */
export const projectLoginBy = (projectId: string) => get(path`/app-api/user/changeProject/${projectId}`)

/** How many devices of each kind are online. */
export const equipmentOnline = (ask: { projectId: string }) =>
  read.post<DeviceTypeCount[]>('/app-api/project-equipment/new/online-device', ask)

export const projectList = ({ page, size }: { page: number; size: number }) =>
  read.post<RecordPage<ProjectApplicationRow>>(
    path`/app-api/project-apply/app_project_list?page=${page}&size=${size}`,
  )

export const projectInfo = (id: string) =>
  read.post<ProjectApplication>(path`/app-api/project-apply/info/${id}`)

export const ProjectDelete = (projectIds: string[]) => post('/app-api/project-apply/delete', projectIds)

/** The kinds of building that a project can be. */
export const projectTypes = () =>
  read.post<RecordPage<{ id: string; name: string }>>('/app-api/appDict/page', {
    parentId: 'qj6540a5bdab12bf85c529c3f0',
  })

/** Registers a project, or changes one that was rejected. */
export const saveProject = (form: ProjectForm) =>
  post(form.id ? '/app-api/project-apply/update' : '/app-api/project-apply/save_app_project_apply', form)
