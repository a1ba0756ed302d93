import { post, read } from '../request'

export interface BindableProject {
  projectName: string
  address: string
  /** The responsible parties, each with its kind. */
  appProjectFiveList: { type: string; name: string }[] | null
}

export const reqProjectInfo = (ask: { projectId: string }) =>
  read.post<BindableProject>('/app-api/project-apply/project-p-info', ask)

/** Makes the user the creator of the project's community. */
export const reqBindProject = (ask: { projectId: string }) => post('/app-api/project-apply/bind-project', ask)

/** Takes a community over from its creator. */
export const reqUdateProject = (ask: { projectId: string }) =>
  post('/app-api/project-apply/re-bind-project', ask)
