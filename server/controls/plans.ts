/*
 * Changes a task as a colleague would, by one of the deeds looked up under the form's value. A
 * deed alters the task in place and returns the log's words with the values before and after. Then
 * act notes them in the plan log and calls taskChanged, so a refusal inside a deed leaves neither
 * behind.
 */
import '../site/messaging.ts'
import { refuse } from '../answers.ts'
import { foundPerson, personField, type Control } from '../controls.ts'
import { columnsOf, plans, stepOf, steps, tasks, type Task } from '../site/messagingPlans.ts'
import { noteChange } from '../site/planLog.ts'
import { taskChanged, toStep } from '../site/planTasks.ts'

/** Those of the first project; the second has thousands. */
const offered = () =>
  [...tasks.values()].filter(({ planId, parentId }) => !parentId && plans.get(planId)?.projectId === '2001')

const stepOptions = steps.map(({ id, name }) => [String(id), name] as const)

/** What a colleague can do to a task. Each says what happened, and what the log tells of it. */
const deeds: Record<string, (task: Task, text: string, step: string) => [detail: string, change: string[]]> =
  {
    step(task, _text, step) {
      // Read before toStep runs, since afterwards stepOf would give the new step for both halves
      // of the change.
      const before = stepOf(task)?.name ?? ''
      toStep(task, step)
      return ['修改任务状态', [before, stepOf(task)?.name ?? '']]
    },
    name(task, text) {
      const before = task.name
      // An empty title is refused before the assignment takes place, so the task keeps its old
      // name.
      task.name = text || refuse('请输入新标题')
      return ['修改任务标题', [before, text]]
    },
    column(task) {
      const all = columnsOf(task.planId)
      const at = all.findIndex(({ id }) => id === task.columnId)
      // Wraps from the last column to the first: of three columns, index 2 leads to (2 + 1) % 3 =
      // 0. A task whose column isn't found has index -1 and also lands in the first. The plan must
      // have at least one column.
      const next = all[(at + 1) % all.length]!
      task.columnId = next.id
      return ['移动任务', [all[at]?.name ?? '', next.name]]
    },
  }

export default [
  {
    title: '同事处理任务',
    about: '打开同一任务或计划的手机会立即看到变化。',
    fields: () => [
      personField('who', '谁', '1003'),
      {
        name: 'task',
        label: '任务',
        options: offered().map(({ id, name }) => [String(id), name] as const),
      },
      {
        name: 'deed',
        label: '做什么',
        options: [
          ['step', '改变状态'],
          ['name', '改标题'],
          ['column', '移到下一列'],
        ],
        value: 'step',
      },
      { name: 'step', label: '状态', options: stepOptions, value: '4' },
      { name: 'text', label: '新标题', value: '' },
    ],
    button: '执行',
    act({ who, task: id, deed = '', step = '', text = '' }) {
      const userId = Number(foundPerson(who).id)
      const task = tasks.get(Number(id)) ?? refuse('任务不存在')
      const act = deeds[deed] ?? refuse('请选择做什么')
      // The text is trimmed here, so a title of blanks alone counts as empty in the deed.
      const [detail, change] = act(task, text.trim(), step)
      noteChange({ task, userId, detail, record: { change } })
      // Nobody is left out: the phone that looks on may be the same person's.
      taskChanged(task, 0)
      return `${detail}：${change.join(' → ')}`
    },
  },
] satisfies Control[]
