import { formatDate } from '@/functions/times'
import type { TaskPriorityLevel } from '@/store/modules/plan'

/** A task of which only the name is known, with the first priority that the server offers and its days. */
export function newTask(name: string, level: TaskPriorityLevel | undefined, now = new Date()) {
  const days = Number(level?.days) || 0
  const end = new Date(now)
  end.setDate(end.getDate() + days)
  return {
    name,
    times: days > 0 ? [formatDate(undefined, now), formatDate(undefined, end)] : [],
    priorityLevel: level?.priority ?? 0,
    priorityName: level?.name ?? '',
    priorityColor: level?.color ?? '',
    subtasks: [],
    visibilityAppoint: 1,
    visibilityAppointor: '',
  }
}
