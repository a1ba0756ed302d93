import { planURL } from '@/settings'
import { post, read } from '../request'

/** A module of the site that the user may open. */
export interface WorkbenchMenuItem {
  id: string
  /** Its group. */
  parentId: string
  text: string
  path: string
  /** The icon's file name. */
  images: string
}

export interface WorkbenchMenuGroup {
  id: string
  text: string
  children: WorkbenchMenuItem[]
}

export interface TaskCounts {
  allCount: number
  completeCount: number
  overdueCount: number
  pendingCount: number
  progressCount: number
}

/** A counter of approvals: "待我审批", "我发起的" or "抄送我的". */
export interface ExamineCount {
  key: string
  strValue: string
}

interface Shortcuts {
  userId: string
  projectId: string
}

const shortcuts = `${planURL}/api/app/project-workbench/commonly-used-function`

export const reqUserPermission = (ask: { projectId: string }) =>
  read.post<WorkbenchMenuGroup[]>('/app-api/user-auth/query-user-menu', ask)

export const reqTaskInfo = () => read.post<TaskCounts>(`${planURL}/api/plan/task/status/accounting`, {})

export const reqCommonlyList = (ask: Shortcuts) => read.post<WorkbenchMenuItem[]>(`${shortcuts}/list`, ask)

/** Saves the shortcuts by their ids, in the order they show. */
export const reqUpdateCommonly = (ask: Shortcuts & { menuList: string[] }) => post(`${shortcuts}/update`, ask)

export const reqExamineInfo = () => read.post<ExamineCount[]>('/erp-api/setting/examine/statistics', {})
