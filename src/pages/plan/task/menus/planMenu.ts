import { chooseMembers, openLog, openRights, openSettings, partWith } from '@/areas/plans/operations'
import { chooseUsers } from '@/components/person/UserSelect/open'
import { messageSuccess } from '@/functions/modals'
import { actionSheet } from '@/platform/feedback'
import { usePlanStore } from '@/store/modules/plan'
import { transferPlan } from '@/store/modules/plan/api/plans'

/** What became of a plan and its tasks while it changed hands. */
async function refresh(planId: number) {
  const plan = usePlanStore()
  try {
    await Promise.all([plan.getPlanOne(planId), plan.getTaskForPlan(planId)])
  } catch (reason) {
    console.warn('No news of the plan:', reason)
  }
}

export async function manageMembers(planId: number) {
  await chooseMembers(planId, { title: '选择成员', showBot: true }, '修改成功')
  await refresh(planId)
}

async function transfer(planId: number) {
  await chooseUsers({ title: '选择计划负责人', multipleMax: 1 }, [], async ([ownerUserId]) => {
    const { msg } = await transferPlan({ planId, ownerUserId })
    messageSuccess(msg || '移交成功')
  })
  await refresh(planId)
}

/** Offers what somebody can do with a plan. `left` hears that it is gone for them. */
export async function openPlanMenu(planId: number, isOwner: boolean, left: () => void) {
  const name = usePlanStore().planById(planId)?.name ?? ''
  const color = 'var(--danger)'
  const part = async (how: 'removePlan' | 'exitPlan', deed: string) => {
    const question = { title: '提示', content: `你确定要${deed}计划【${name}】吗？` }
    if (await partWith(planId, how, question)) left()
  }
  const log = { name: '计划动态', act: () => openLog(planId) }
  const actions = isOwner
    ? [
        { name: '计划设置', act: () => openSettings(planId) },
        { name: '权限设置', act: () => openRights(planId) },
        { name: '成员管理', act: () => manageMembers(planId) },
        log,
        { name: '移交计划', act: () => transfer(planId) },
        { name: '删除计划', color, act: () => part('removePlan', '删除') },
      ]
    : [log, { name: '退出计划', color, act: () => part('exitPlan', '退出') }]
  await actions[(await actionSheet({ actions })) ?? -1]?.act()
}
