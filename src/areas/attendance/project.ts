import { currentProject } from '@/store/modules/project'

/** The current project, as the calls take it. */
export const ofProject = async () => ({ projectId: (await currentProject()).projectId })
