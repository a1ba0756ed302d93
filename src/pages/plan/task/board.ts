import { computed, inject, provide, reactive, shallowRef, type InjectionKey } from 'vue'
import { useDraft, useTyped } from '@/composables/draft'
import { usePlanStore, type PlanParameter } from '@/store/modules/plan'
import { planWithView } from '@/store/modules/plan/plans/view'
import type { Span } from './gantt/geometry'
import { boardLists, cardsByColumn, tableLines, type Group, type Look, type Unfolded } from './lists/lists'

/** When a task is to take place, and when it did before its bar was moved. */
export interface Move extends Span {
  from?: Span
}

/** What the board of a plan shows, or for "all_task" that of all plans. It follows every change of a task. */
export function useBoard(planId: number | string) {
  const plan = usePlanStore()
  const record = computed(() => plan.planById(planId))
  const view = computed<Partial<PlanParameter>>(() => {
    const stored = plan.cachePlanParameter.find((one) => String(one.planId) === String(planId))
    return planWithView(record.value, stored).cacheParameter
  })

  const words = shallowRef('')
  // Its sets are asked about each of thousands of tasks: they are plain ones, and a change puts another in their place.
  const unfolded = shallowRef<Unfolded>({
    subTasks: { my: new Set(), help: new Set(), undone: new Set(), completed: new Set() },
    adding: undefined,
  })
  function unfold(group: string, taskId: number, open: boolean) {
    const { subTasks } = unfolded.value
    const next = new Set(subTasks[group as Group])
    if (open) next.add(taskId)
    else next.delete(taskId)
    unfolded.value = { ...unfolded.value, subTasks: { ...subTasks, [group]: next } }
  }
  const isUnfolded = (group: string, taskId: number) => unfolded.value.subTasks[group as Group].has(taskId)
  /** Where a sub-task is being written; there is one place at most. */
  const write = (adding: Unfolded['adding']) => void (unfolded.value = { ...unfolded.value, adding })
  const isWritten = (group: string, taskId: number) =>
    unfolded.value.adding?.group === group && unfolded.value.adding.taskId === taskId

  /** Tasks whose bars were moved on the time line. That isn't saved yet, and outlives the view. */
  const moved = useDraft(reactive<Record<number, Move>>({}), { part: 'moved' })
  /** What was begun of new tasks and columns, by the place of its field. */
  const begun = useTyped(reactive<Record<string, string>>({}), { part: 'begun', stays: true })
  const begin = (place: string, text: string) => {
    if (text) begun[place] = text
    else delete begun[place]
  }

  const look = computed((): Look => ({
    ...view.value,
    words: words.value,
    justCompleted: plan.taskCompleteTemps,
    hasTasks: (record.value?.taskNum ?? 0) > 0,
  }))

  const lists = computed(() => boardLists(planId, plan.userId))
  const listOf = (group: Group) => lists.value[group](plan.cacheTasks)
  const lines = computed(() => tableLines(listOf, look.value, unfolded.value, plan.subTasksOf))

  const columns = computed(() =>
    plan.cacheColumns
      .filter((column) => String(column.planId) === String(planId))
      .sort((one, other) => (one.sort ?? 0) - (other.sort ?? 0) || one.id - other.id),
  )
  const inColumns = computed(() => lists.value.columns(plan.cacheTasks))
  const cards = computed(() => cardsByColumn(inColumns.value, look.value))
  /** The same without the search, for the time line. */
  const allCards = computed(() => cardsByColumn(inColumns.value, { ...view.value, words: '' }))

  return reactive({
    planId,
    plan: record,
    view,
    words,
    unfold,
    isUnfolded,
    write,
    isWritten,
    moved,
    begun,
    begin,
    lines,
    columns,
    cards,
    allCards,
    hasTasks: computed(() => inColumns.value.length > 0),
    isAll: planId === 'all_task',
    /** "P" is a plan without quantities. */
    isQuantified: computed(() => record.value?.planType !== 'P'),
    isOwner: computed(() => record.value?.ownerUserId === plan.userId),
  })
}

export type Board = ReturnType<typeof useBoard>

const key: InjectionKey<Board> = Symbol('board')
export const provideBoard = (board: Board) => provide(key, board)
/** The board that a component is part of. */
export const inBoard = (): Board => inject(key)!
