import { post, read } from '../request'

/** The client whose menus are meant: 1 the big screen, 2 the office's console, 3 this app. */
export type ManagementType = 1 | 2 | 3

export interface PermissionMenuNode {
  id: string
  title: string
  children: PermissionMenuNode[]
}

/** All menus of a client. */
export const menu = (ask: { managementType: ManagementType }) =>
  read.post<PermissionMenuNode[]>('/project-api/project-user/list-menu', ask)

/** The menus that a member may use. */
export const UserMenu = (ask: { managementType: ManagementType; projectUserId: string }) =>
  read.post<PermissionMenuNode[]>('/project-api/project-user/query-user-menu', ask)

/** Replaces what a member may use; `userId` is their `projectUserId`. */
export const SaveMenu = (form: { userId: string; managementType: ManagementType; perms: string[] }) =>
  post('/project-api/project-user/save-user-menu', form)
