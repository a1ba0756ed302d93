import type { Who } from '@/components/person/UserSelect/choice'
import type { RelatedFunctionLink, TaskResource } from '@/store/modules/plan'
import type { Id } from '@/store/modules/plan/records'
import { describedBy } from '../description'
import { sentResources } from '../resources/resources'
import { asNumber, priorityLevels } from '../task'

/** A task as it is written. */
export interface TaskDraft {
  planId: Id
  columnId: Id
  name: string
  content: string
  /** The step that it begins in. */
  flowItemId: number
  flowItemName: string
  flowItemStatus: string
  priorityLevel: number
  /** The first day and the last; none until they are chosen. */
  days: readonly string[]
  owner: readonly Who[]
  assist: readonly Who[]
  subtasks: readonly SubTaskDraft[]
  /** The name of another one, while it is typed. */
  subTask: string
  income: string
  quantityDescription: string
  relatedFunctions: RelatedFunctionLink[]
  resources: TaskResource[]
}

export interface SubTaskDraft {
  name: string
  owner: readonly Who[]
  days: readonly string[]
}

export const emptyDraft = (): TaskDraft => ({
  planId: '',
  columnId: '',
  name: '',
  content: '',
  flowItemId: 0,
  flowItemName: '',
  flowItemStatus: '',
  priorityLevel: 1,
  days: [],
  owner: [],
  assist: [],
  subtasks: [],
  subTask: '',
  income: '',
  quantityDescription: '',
  relatedFunctions: [],
  resources: [],
})

/** The steps in which a task can begin, with how they look when they are chosen. */
export const firstSteps = [
  { name: '待处理', status: 'start', color: '#E64B4F', background: '#FFF0F0' },
  { name: '进行中', status: 'progress', color: '#F4951D', background: '#FEF3E8' },
  { name: '待验收', status: 'test', color: '#3685FA', background: '#EEF4FD' },
  { name: '已完成', status: 'end', color: '#28A50F', background: '#EDFFEA' },
] as const

/** Work begins in the morning of the first day and ends in the evening of the last. */
const timesOf = ([first, last]: readonly string[]) =>
  first && last ? [`${first} 09:00`, `${last} 18:00`] : []

/** With the one that is being typed: that counts also without the confirm key. */
export const subTasksOf = ({ subtasks, subTask, owner }: TaskDraft): readonly SubTaskDraft[] =>
  subTask.trim() ? [...subtasks, { name: subTask.trim(), owner: [...owner], days: [] }] : subtasks

/** What is sent for a new task. */
export function newTask(form: TaskDraft) {
  const { days, subtasks: _, subTask: __, priorityLevel, resources, ...draft } = form
  const { planId, columnId } = draft
  return {
    ...draft,
    content: describedBy(draft.content),
    ...priorityLevels.find((level) => level.priorityLevel === priorityLevel),
    income: asNumber(draft.income),
    cascader: [planId, columnId],
    times: timesOf(days),
    subtasks: subTasksOf(form).map(({ name, owner, days }) => ({ name, owner, times: timesOf(days) })),
    resourceParamList: sentResources(resources),
    file: [],
  }
}
