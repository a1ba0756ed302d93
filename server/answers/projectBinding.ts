import type { reqProjectInfo } from '@/utils/api/projectBinding'
import { answers, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { join, membershipIn, membersOf } from '../site/memberships.ts'
import { companyOf, departmentNamed } from '../site/projectCompanies.ts'
import { firms, projectOf } from '../site/projects.ts'

const found = (id: unknown) => projectOf(id) ?? refuse('项目不存在')

/** Somebody becomes the owner of a project's community, and whoever was it stays an administrator. */
function own({ me, body }: Ask) {
  const project = found(body.projectId)
  for (const member of membersOf(project.id)) if (member.role === 0) member.role = 1
  const company = companyOf(firms.contractor.id) ?? refuse('项目没有施工单位')
  const place = { company, department: departmentNamed(company.id, '项目部'), postName: '项目经理' }
  const member = membershipIn(project.id, me) ?? join({ ...place, projectId: project.id, personId: me.id })
  Object.assign(member, { role: 0, identityType: '1' })
  project.commentId ||= `3${project.id.slice(1)}`
}

export default answers({
  'POST /app-api/project-apply/project-p-info': ({ body }): ReplyTo<typeof reqProjectInfo> => {
    const { name, address } = found(body.projectId)
    return {
      projectName: name,
      address,
      appProjectFiveList: [
        { type: '监理单位', name: firms.supervisors.name },
        { type: '建设单位', name: '云栖湾置业有限公司' },
        { type: '施工单位', name: firms.contractor.name },
      ],
    }
  },
  'POST /app-api/project-apply/bind-project': (ask) => {
    if (found(textOf(ask.body.projectId)).commentId) refuse('该项目已被绑定')
    own(ask)
  },
  'POST /app-api/project-apply/re-bind-project': own,
})
