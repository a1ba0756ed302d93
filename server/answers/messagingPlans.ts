/*
 * Answers the requests about plans and their columns: listing, adding and changing them, their
 * members, owner, rights and pins. planIn admits any member and ownedIn only the owner, while
 * changes of columns go through demand, which looks at the rights stored with the plan. Plans and
 * columns live in shared maps and are altered in place; most changes of a plan then pass through
 * changed, which stamps it and tells its members.
 */
import '../site/messaging.ts'
import type { permission } from '@/utils/api/plans'
import type * as calls from '@/store/modules/plan/api/plans'
import { answers, numberOf, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { conversations, enter, leave, nextId } from '../site/messagingDialogs.ts'
import { tellPlan } from '../site/messagingNews.ts'
import {
  columns,
  columnsOf,
  goneSince,
  planChat,
  planOf,
  plans,
  plansOf,
  removePlan,
  removeTask,
  tasksOf,
  type Column,
  type Plan,
} from '../site/messagingPlans.ts'
import { since, stampsOf } from '../site/messagingSync.ts'
import { demand, usualRights } from '../site/planRights.ts'
import { currentMembership } from '../site/memberships.ts'
import { timeText } from '../site/time.ts'

const idOf = ({ me }: Ask) => Number(me.id)
const projectOf = (ask: Ask) => currentMembership(ask.me)?.projectId ?? ''
const ownPlans = (ask: Ask) => plansOf(idOf(ask), projectOf(ask))
/**
 * Ids that aren't numbers or are zero are dropped, and anything but a list gives no ids.
 */
const idsIn = (value: unknown) =>
  Array.isArray(value) ? value.map((id) => numberOf(id)).filter(Boolean) : []

/**
 * A plan that doesn't exist and one the caller isn't in are refused alike, with the requested id
 * in the answer.
 */
function planIn(ask: Ask): Plan {
  const planId = numberOf(ask.body.planId)
  const plan = plans.get(planId)
  return plan?.userIdList.includes(idOf(ask)) ? plan : refuse('计划不存在或已被删除', -4001, { planId })
}

/** A plan that the person owns. */
function ownedIn(ask: Ask): Plan {
  const plan = planIn(ask)
  return plan.ownerUserId === idOf(ask) ? plan : refuse('只有计划负责人可以进行此操作')
}

/** Notes a change of a plan and tells its members. */
function changed(ask: Ask, plan: Plan, action = 'update') {
  // The stamp is what the list request compares with its timerange; without it a client asking for
  // changes would miss this one.
  plan.changed = Date.now()
  // The content is built anew for each receiver, because planOf shows a plan from the view of one
  // person.
  tellPlan(plan, 'plan', action, idOf(ask), (userId) => planOf(plan, userId))
  return planOf(plan, idOf(ask))
}

function setMembers(ask: Ask): ReplyTo<typeof calls.setPlanMembers> {
  const plan = ownedIn(ask)
  // The owner is put first and can't be left out, and the Set drops repetitions: owner 7 with [9,
  // 7, 9] gives [7, 9]. The limit below therefore counts the owner too.
  const members = [...new Set([plan.ownerUserId, ...idsIn(ask.body.userId)])]
  if (members.length > 100) refuse('计划成员不能超过100人')
  // Has to be worked out before the new list is stored, or nobody would appear to have left.
  const gone = plan.userIdList.filter((userId) => !members.includes(userId))
  // A copy of the plan with only the departed as members directs the news to them: for them the
  // plan is deleted. Those who stay hear of the change at the end.
  tellPlan({ ...plan, userIdList: gone }, 'plan', 'delete', idOf(ask), () => ({ id: plan.id }))
  plan.userIdList = members
  const chat = conversations.get(plan.dialogId)
  // The conversation of the plan follows its membership, if there is one.
  if (chat) {
    for (const userId of members) enter(chat, userId)
    for (const userId of gone) leave(chat, userId)
  }
  return changed(ask, plan)
}

function addPlan(ask: Ask): ReplyTo<typeof calls.addPlan> {
  const { name, quantification } = ask.body
  const userId = idOf(ask)
  // The checks stand inside the literal, so a request without a project or a name is refused
  // before anything is stored.
  const plan: Plan = {
    id: nextId(),
    projectId: projectOf(ask) || refuse('请先加入项目'),
    name: textOf(name).trim() || refuse('请输入计划名称'),
    desc: '',
    remark: '',
    planType: quantification === 'L' ? 'L' : 'P',
    ownerUserId: userId,
    userIdList: [userId],
    dialogId: 0,
    tops: new Map(),
    permissions: usualRights(),
    createTime: timeText(),
    changed: Date.now(),
  }
  plans.set(plan.id, plan)
  planChat(plan)
  // Each new plan starts with one column, so that its first task has a place to go.
  const column = { id: nextId(), planId: plan.id, name: '默认列表', sort: 0, color: '' }
  columns.set(column.id, column)
  return planOf(plan, userId)
}

function changeColumn(ask: Ask, column: Column, action: string) {
  // Members are told only if the plan is found; the column itself is returned either way.
  const plan = plans.get(column.planId)
  if (plan) tellPlan(plan, 'planColumn', action, idOf(ask), () => column)
  return column
}

/**
 * Finds the column by its own id alone; the callers then check the right on the plan it belongs
 * to.
 */
const columnIn = ({ body }: Ask) => columns.get(numberOf(body.id)) ?? refuse('列不存在')
const nameIn = ({ body }: Ask) => textOf(body.name).trim() || refuse('列表名称不能为空')

export default answers({
  'POST /api/plan/list': (ask): ReplyTo<typeof calls.planList> => {
    const { body } = ask
    const [updated, deleted] = stampsOf(body.timerange)
    const name = textOf((body.keys as { name?: unknown } | undefined)?.name)
    const all = ownPlans(ask)
    // total counts the rows that match name and time, while total_all counts all plans of the
    // caller, so a client asking only for changes still learns how many there are.
    const rows = all.filter((plan) => plan.name.includes(name) && since(plan.changed, updated))
    return {
      records: rows.map((plan) => planOf(plan, idOf(ask))),
      total: rows.length,
      total_all: all.length,
      current: 1,
      pages: 1,
      current_page: 1,
      deleted_id: goneSince('plan', deleted),
    }
  },
  'POST /api/plan/one': (ask): ReplyTo<typeof calls.planOne> => planOf(planIn(ask), idOf(ask)),
  'POST /api/plan/add': addPlan,
  'POST /api/plan/update': (ask): ReplyTo<typeof calls.updatePlan> => {
    const plan = ownedIn(ask)
    const { name, desc } = ask.body
    // A field that wasn't sent keeps its value, but a name sent empty is refused. A description
    // may be emptied.
    if (name !== undefined) plan.name = textOf(name).trim() || refuse('请输入计划名称')
    if (desc !== undefined) plan.desc = textOf(desc)
    return changed(ask, plan)
  },
  'POST /api/plan/user': setMembers,
  'POST /api/plan/transfer': (ask) => {
    const plan = ownedIn(ask)
    const next = numberOf(ask.body.ownerUserId) || refuse('请选择计划负责人')
    plan.ownerUserId = next
    // The new owner becomes a member if they weren't one, since planIn would otherwise turn them
    // away. The former owner stays as an ordinary member.
    if (!plan.userIdList.includes(next)) plan.userIdList.push(next)
    return changed(ask, plan)
  },
  'POST /api/plan/top': (ask): ReplyTo<typeof calls.togglePlanTop> => {
    const plan = planIn(ask)
    // Works as a switch: delete returns true if the person had pinned the plan, which removes the
    // pin, and false otherwise, which sets one with the current time.
    if (!plan.tops.delete(idOf(ask))) plan.tops.set(idOf(ask), timeText())
    plan.changed = Date.now()
    return planOf(plan, idOf(ask))
  },
  'POST /api/plan/permission': (ask): ReplyTo<typeof permission> => ({
    permissions: planIn(ask).permissions,
  }),
  'POST /api/plan/permission/update': (ask) => {
    const { permissions } = ownedIn(ask)
    // Walks over the rights the plan already has, so unknown keys in the body are ignored and
    // rights that weren't sent keep their people.
    for (const right of Object.keys(permissions) as (keyof typeof permissions)[])
      if (right in ask.body) permissions[right] = idsIn(ask.body[right])
  },
  'POST /api/plan/remove': (ask) => {
    const plan = ownedIn(ask)
    removePlan(plan)
    tellPlan(plan, 'plan', 'delete', idOf(ask), () => ({ id: plan.id }))
  },
  'POST /api/plan/exit': (ask) => {
    const plan = planIn(ask)
    // A plan must keep its owner, who has to hand it over before leaving.
    if (plan.ownerUserId === idOf(ask)) refuse('负责人不能退出计划')
    plan.userIdList = plan.userIdList.filter((userId) => userId !== idOf(ask))
    changed(ask, plan)
  },

  'POST /api/plan/column/list': (ask): ReplyTo<typeof calls.columnList> =>
    numberOf(ask.body.planId) ? columnsOf(planIn(ask).id) : ownPlans(ask).flatMap(({ id }) => columnsOf(id)),
  'POST /api/plan/column/add': (ask): ReplyTo<typeof calls.addColumn> => {
    const plan = planIn(ask)
    demand('taskListAdd', idOf(ask), plan)
    // Counted before the column is stored: with three columns the new one gets sort 3.
    const sort = columnsOf(plan.id).length
    const column = { id: nextId(), planId: plan.id, name: nameIn(ask), sort, color: '' }
    columns.set(column.id, column)
    return changeColumn(ask, column, 'add')
  },
  'POST /api/plan/column/update': (ask): ReplyTo<typeof calls.updateColumn> => {
    const column = columnIn(ask)
    demand('taskListUpdate', idOf(ask), plans.get(column.planId))
    column.name = nameIn(ask)
    return changeColumn(ask, column, 'update')
  },
  'POST /api/plan/column/delete': (ask) => {
    const column = columnIn(ask)
    demand('taskListRemove', idOf(ask), plans.get(column.planId))
    // The tasks go first, while the column still exists; deleting the column alone would leave
    // them pointing to an id that is gone.
    for (const task of tasksOf(column.planId)) if (task.columnId === column.id) removeTask(task)
    columns.delete(column.id)
    // The column is gone from the map, but the object is still at hand to tell the members which
    // one it was.
    changeColumn(ask, column, 'delete')
  },
})
