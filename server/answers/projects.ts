/*
 * Answers what the app asks about projects: a person's current project along with the ones they
 * belong to, the switch to another, and one project's details. The first two work on the
 * memberships of whoever asks, and someone without a current membership is refused before any list
 * is built.
 */
import type { userProject } from '@/utils/api/projects'
import { answers, refuse, textOf, type ReplyTo } from '../answers.ts'
import { chooseProject, currentMembership, membershipsOf, type Membership } from '../site/memberships.ts'
import { projectOf } from '../site/projects.ts'

const entryOf = ({ projectId, identityType, projectUserId }: Membership) => ({
  projectId,
  projectName: projectOf(projectId)?.name ?? '',
  identityType,
  projectUserId,
})

export default answers({
  'POST /app-api/user/userProject': ({ me }): ReplyTo<typeof userProject> => {
    const member = currentMembership(me) ?? refuse('当前用户没有项目')
    const project = projectOf(member.projectId)
    return {
      defaultProject: {
        id: member.projectId,
        projectName: project?.name ?? '',
        commentId: project?.commentId,
        postName: member.postName,
        projectCompanyName: member.company.companyName,
      },
      userProject: membershipsOf(me).map(entryOf),
    }
  },
  'GET /app-api/user/changeProject/:id': ({ me, params }) => {
    if (!chooseProject(me, textOf(params.id))) refuse('您不是该项目的成员')
  },
  'POST /app-api/project-apply/detail': ({ query }) => {
    // The name and superviseId are taken out so that they go out under projectName and
    // supervise_unique_id alone; the other fields pass through as stored.
    const { id, name, superviseId, ...place } = projectOf(query.projectId) ?? refuse('项目不存在')
    return { ...place, id, projectName: name, supervise_unique_id: superviseId }
  },
})
