/*
 * Answers requests about people: who the caller is, a search among the people of a project, basic
 * entries for given ids, edits of the caller's own name and telephone, and the list of priorities.
 * Ids arrive as loose values and pass through numberOf before basicOf turns them into entries; an
 * id for which basicOf has nothing drops out of the answer. The edits write straight to the person
 * in the request, so a later whoIs for that person shows the new name.
 */
import type * as taskCalls from '@/store/modules/plan/api/tasks'
import type * as userCalls from '@/store/modules/plan/api/users'
import { answers, numberOf, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { basicOf, botId, conversations } from '../site/messagingDialogs.ts'
import { plans, priorities } from '../site/messagingPlans.ts'
import { planPerson } from '../site/people.ts'
import { currentMembership, membersOf } from '../site/memberships.ts'
import { projectOf } from '../site/projects.ts'
import { signatureOf } from '../site/seals.ts'

function whoIs({ me, header }: Ask): ReplyTo<typeof userCalls.currentUser> {
  // A person without a current membership still gets an answer: the texts below fall back to empty
  // strings and the lists to empty lists.
  const member = currentMembership(me)
  const department = member?.department.id ?? ''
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
    organizeIdList: member ? [member.company.id, department] : [],
    departmentId: department,
    positionIds: member ? [{ id: member.postName }] : [],
    roleIds: member ? [member.identityType] : [],
    groupIds: member ? [member.trade] : [],
    signImg: me.id === '1001' ? signatureOf(me.id) : '',
  }
}

/** People of a project by name, or those of one of its plans or conversations. */
function search({ me, body }: Ask): ReplyTo<typeof userCalls.searchUsers> {
  const key = textOf(body.key).trim()
  // Gives undefined for an id that names no plan, which the filters below read as "no
  // restriction".
  const onPlan = (id: unknown) => plans.get(numberOf(id))?.userIdList
  const members = membersOf(body.projectId || currentMembership(me)?.projectId)
  const plan = onPlan(body.planId)
  const seats = conversations.get(numberOf(body.dialogId))?.seats
  const ids = [...members.map(({ personId }) => Number(personId)), ...(numberOf(body.bot) ? [botId] : [])]
  // A known plan or conversation narrows the result to its members, while noPlanId takes the
  // members of that plan away. An empty key matches everybody, because each text includes the
  // empty one.
  return ids
    .filter((id) => (plan?.includes(id) ?? true) && (seats?.has(id) ?? true))
    .filter((id) => !onPlan(body.noPlanId)?.includes(id))
    .flatMap((id) => basicOf(id) ?? [])
    .filter(({ nickname }) => nickname.includes(key))
    .slice(0, numberOf(body.take, 50))
    .map((person) => ({ ...person, name: person.nickname }))
}

export default answers({
  'POST /api/users/info': whoIs,
  'POST /api/users/search': search,
  'POST /api/users/basic': ({ me, body }): ReplyTo<typeof userCalls.usersBasic> => {
    // Takes a list, a single id or nothing at all, which means the caller.
    const ids = Array.isArray(body.userId) ? body.userId : [body.userId ?? me.id]
    return ids.flatMap((id) => basicOf(numberOf(id)) ?? [])
  },
  'POST /api/users/editdata': ({ me, body }) => {
    if ('nickname' in body) me.name = textOf(body.nickname) || refuse('请输入昵称')
    if ('tel' in body) me.tel = textOf(body.tel) || refuse('请输入联系电话')
  },
  'POST /api/system/priority': (): ReplyTo<typeof taskCalls.priorityLevels> => priorities,
})
