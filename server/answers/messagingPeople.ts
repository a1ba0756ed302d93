import { answers, numberOf, refuse, textOf, type Ask } from '../answers.ts'
import { basicOf } from '../site/messagingDialogs.ts'
import { priorities } from '../site/messagingPlans.ts'
import { planPerson } from '../site/people.ts'
import { currentMembership, projectOf } from '../site/projects.ts'

/** Departments are numbered by their name, so that forms have something to choose. */
const departmentId = (team = '') =>
  String(5000 + ([...team].reduce((sum, sign) => sum + sign.charCodeAt(0), 0) % 1000))

function whoIs({ me, header }: Ask) {
  const member = currentMembership(me)
  const department = departmentId(member?.team)
  return {
    ...planPerson(me),
    id: Number(me.id),
    name: me.name,
    token: header('token'),
    isAdmin: member?.identityType === '1',
    identity: member?.identityType === '1' ? ['admin'] : [],
    projectId: member?.projectId ?? '',
    projectName: projectOf(member?.projectId)?.name ?? '',
    organizeId: department,
    organizeIdList: member ? [member.firm, department] : [],
    departmentId: department,
    positionIds: member ? [{ id: member.postName }] : [],
    roleIds: member ? [member.identityType] : [],
    groupIds: [],
    signImg: '',
  }
}

export default answers({
  'POST /api/users/info': whoIs,
  'POST /api/users/basic': ({ me, body }) => {
    const ids = Array.isArray(body.userId) ? body.userId : [body.userId ?? me.id]
    return ids.map((id) => basicOf(numberOf(id))).filter(Boolean)
  },
  'POST /api/users/editdata': ({ me, body }) => {
    if ('nickname' in body) me.name = textOf(body.nickname) || refuse('请输入昵称')
    if ('tel' in body) me.mobile = textOf(body.tel) || refuse('请输入联系电话')
  },
  'POST /api/system/priority': () => priorities,
})
