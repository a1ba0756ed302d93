import { dateOf } from '@/functions/times'
import type { TaskRecord } from '@/store/modules/plan'

/* What can be said of a task from its record alone. */

type Part<K extends keyof TaskRecord> = Pick<TaskRecord, K>

/** The server sends a step's status before its name, with a bar between; in the store they are apart. */
export function stepOf({ flowItemName, flowItemStatus }: Part<'flowItemName' | 'flowItemStatus'>) {
  const [status = '', name] = (flowItemName ?? '').split('|')
  return name === undefined ? { status: flowItemStatus ?? '', name: status } : { status, name }
}

export type Tone = 'danger' | 'warning' | 'primary' | 'success' | 'default'

const tones = new Map<string, Tone>([
  ['progress', 'warning'],
  ['test', 'primary'],
  ['end', 'success'],
])
/** How a step looks; what was cancelled has ended too, but is no success. */
export const toneOf = (status: string, name: string, cancelled: Tone = 'default'): Tone =>
  name === '已取消' ? cancelled : (tones.get(status) ?? 'danger')

export const hasEnded = (task: Part<'flowItemName' | 'flowItemStatus'>) => stepOf(task).status === 'end'

/** A task that should have ended by now, in milliseconds. */
export const isOverdue = (
  task: Part<'flowItemName' | 'flowItemStatus' | 'overdue' | 'endTime'>,
  now = Date.now(),
) => !hasEnded(task) && (!!task.overdue || dateOf(task.endTime ?? '').getTime() < now)

const withRole =
  (role: number) =>
  ({ taskUser }: Part<'taskUser'>) =>
    (taskUser ?? []).filter(({ owner }) => owner === role).map(({ userId }) => userId)

/** Who answers for a task, and who helps with it, by their ids. */
export const ownersOf = withRole(1)
export const assistantsOf = withRole(0)

export const priorityLevels = [
  { priorityLevel: 1, priorityName: '重要且紧急', priorityColor: '#ED4014' },
  { priorityLevel: 2, priorityName: '重要不紧急', priorityColor: '#F16B62' },
  { priorityLevel: 3, priorityName: '紧急不重要', priorityColor: '#19C919' },
  { priorityLevel: 4, priorityName: '不重要不紧急', priorityColor: '#2D8CF0' },
] as const

const signs: Record<string, string> = {
  '&nbsp;': ' ',
  '&lt;': '<',
  '&gt;': '>',
  '&quot;': '"',
  '&apos;': "'",
  '&amp;': '&',
}

/** A mark of HTML; "5 < 6" is none. */
export const markup = /<\/?[a-z!][^<>]*>/i

/** The words of a description in one line, without their marks. */
export const plainText = (html: string | null | undefined) =>
  (html ?? '')
    .replace(new RegExp(markup, 'gi'), '')
    .replace(/&(nbsp|lt|gt|quot|apos|amp);/g, (sign) => signs[sign] ?? sign)
    .replace(/\s+/g, ' ')
    .trim()

/** A number where a text reads as one, as the server keeps amounts; so does "1,234.50". */
export function asNumber(text: string): string | number {
  const digits = /^\s*-?\d{1,3}(,\d{3})+(\.\d*)?\s*$/.test(text) ? text.replaceAll(',', '') : text
  return digits.trim() && !Number.isNaN(Number(digits)) ? Number(digits) : text
}
