import type { TaskChange, TaskRecord } from '@/store/modules/plan'
import { saveTaskChange, taskNow } from './operations'

interface Kind {
  /** How it stands in the field. */
  read?: (task: TaskRecord) => string | number | null | undefined
  /** What is sent for it. */
  change?: (text: string) => Omit<TaskChange, 'taskId'>
  /** What is said after a success. */
  done?: string
}

/** A text of a task, as a `<LiveField>` takes it. */
export function liveText(
  task: TaskRecord,
  part: 'name' | 'remark' | 'income' | 'quantityDescription',
  { read = (record) => record[part], change = (text) => ({ [part]: text }), done }: Kind = {},
) {
  const { id: taskId } = task
  return {
    name: `task/${taskId}/${part}`,
    value: read(task),
    latest: async () => read(await taskNow(taskId)),
    save: (text: string) => saveTaskChange({ taskId, ...change(text) }, done),
  }
}
