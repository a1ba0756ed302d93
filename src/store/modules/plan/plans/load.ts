import { userinfo } from '@/session'
import {
  columnList,
  deleteColumn,
  deletePlan,
  leavePlan,
  planList,
  planOne,
  type PlanSearch,
} from '../api/plans'
import type { CallResult } from '../calls/call'
import { changesOf } from '../calls/changes'
import { askAgain, sharing } from '../calls/era'
import { CallFailure, parameterError } from '../calls/failure'
import { isId, listOf, moment, sameId, type Id } from '../records'
import { columns, planParameters, plans, state } from '../state'
import { whenPersonKnown } from '../users/person'
import { forgetColumn, forgetPlan, saveColumn, savePlan } from './cache'
import { togglePlanParameter } from './parameters'
import type { ArrivingPlan, PlanColumn, PlanRecord } from './types'

/** Stands for the tasks of all plans, before every other. */
const allPlans = (): PlanRecord => ({
  id: 'all_task',
  name: '全部计划',
  desc: null,
  archivedTime: null,
  archivedUserId: null,
  userId: state.userId,
  dialogId: state.userId,
  userIdList: [state.userId],
  personal: 0,
  taskNum: 0,
  taskComplete: 0,
  taskPercent: 0,
  taskMyNum: 0,
  taskMyComplete: 0,
  taskMyPercent: 0,
  owner: 1,
  userSimple: '',
  createTime: '',
  updateTime: '',
  remark: '',
  // As a text it comes after every time.
  topTime: 'Mon Sep 23 15:45:05 CST 3224',
  ownerUserId: 'all_task',
  planUser: [],
})

async function loadPlans(query: PlanSearch = {}): Promise<readonly ArrivingPlan[]> {
  await whenPersonKnown(plans)
  if (userinfo.value?.realNameState !== 'Y') throw new CallFailure(-1, '未实名，不加载计划列表')
  const stamp = query.keys?.name ? undefined : 'plans'
  const found: ArrivingPlan[] = [allPlans()]
  for await (const page of changesOf({ ask: planList, query, stamp, limit: 1 })) {
    found.push(...page.records)
    savePlan(found)
    forgetPlan(page.deleted_id)
    state.planTotal = page.total_all ?? state.planTotal
  }
  return found
}

/** Loads the plans; a search, such as `{ keys: { name } }`, only adds what it finds. */
export const getPlans = (query?: PlanSearch) =>
  query?.keys?.name ? loadPlans(query) : sharing('plans', () => loadPlans())

async function loadPlan(planId: Id): Promise<CallResult<ArrivingPlan>> {
  const answer = await planOne(planId)
  savePlan(answer.data)
  return answer
}

export async function getPlanOne(planId: Id | undefined): Promise<CallResult<ArrivingPlan>> {
  if (!isId(planId)) throw parameterError()
  return sharing(`plan ${planId}`, () => loadPlan(planId))
}

/** Brings a plan in the cache up to date; whoever asks for it has other things to do. */
export function refreshPlan(planId: Id | undefined) {
  if (!isId(planId)) return
  askAgain(`plan ${planId}`, () => loadPlan(planId)).catch((failure) => console.warn('No plan:', failure))
}

export async function removePlan(planId: Id): Promise<CallResult<unknown>> {
  if (!isId(planId)) throw parameterError()
  const answer = await deletePlan(planId)
  forgetPlan(planId)
  return answer
}

export async function exitPlan(planId: Id): Promise<CallResult<unknown>> {
  if (!isId(planId)) throw parameterError()
  try {
    const answer = await leavePlan(planId)
    forgetPlan(planId)
    return answer
  } catch (failure) {
    refreshPlan(planId)
    throw failure
  }
}

/** The columns of a plan's board; `''` asks for those of all plans. */
export async function getColumns(planId: Id): Promise<readonly PlanColumn[]> {
  await whenPersonKnown(columns)
  const then = moment()
  const { data } = await columnList(planId)
  const sent = new Set(listOf(data).map(({ id }) => String(id)))
  columns.retain((column) => !sameId(column.planId, planId) || sent.has(String(column.id)), then)
  saveColumn(data)
  const own = columns.list.value.filter((column) => sameId(column.planId, planId))
  // A single column says less than a table.
  if (own.length === 1 && !planParameters.get(planId)?.menuInit)
    togglePlanParameter({ planId, key: { menuInit: true, menuType: 'table' } })
  return listOf(data)
}

export async function removeColumn(columnId: Id): Promise<CallResult<unknown>> {
  if (!isId(columnId)) throw parameterError()
  const answer = await deleteColumn(columnId)
  forgetColumn(columnId)
  return answer
}
