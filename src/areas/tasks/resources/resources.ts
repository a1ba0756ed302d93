import type { Column } from '@/components/list/DataTable/columns'
import type { TaskResource } from '@/store/modules/plan'
import type { ResourceRow } from '@/utils/api/plans'
import { stepOf } from '../task'

/* The materials, machines and people that tasks need. All tables of them take their columns from here. */

/** A row of such a table. What a server leaves out can be `null`. */
export type Resource = {
  [
    field in
      | 'resourceType'
      | 'name'
      | 'category'
      | 'unit'
      | 'specifications'
      | 'unitPrice'
      | 'number'
      | 'startTime'
      | 'endTime'
  ]?: string | number | null
}

/** One that stands in a plan's or a task's statistics, with the task that needs it. */
export type TaskedResource = Resource &
  Pick<ResourceRow, 'taskName' | 'personCharge' | 'flowItemName' | 'priorityName' | 'priorityColor'>

export const taskedResources = (rows: readonly ResourceRow[] | null): TaskedResource[] =>
  (rows ?? []).map(({ resourceName, num, ...row }) => ({ ...row, name: resourceName, number: num }))

export const resourceTypes = [
  { text: '材料', value: 'M' },
  { text: '机械', value: 'J' },
  { text: '人员', value: 'P' },
]
const typeNames = new Map(resourceTypes.map(({ text, value }) => [value, text]))
export const typeName = (type: unknown, otherwise = '人员') => typeNames.get(String(type)) ?? otherwise

/** What is no number, such as nothing, counts as none. */
const numberIn = (value: unknown) =>
  value === null || value === undefined || value === '' ? NaN : Number(value)

/** Sums in decimals, as people add them up: 0.1 + 0.2 is 0.3. */
const decimal = (value: number) => Number(value.toFixed(6))

/** What a row costs; nothing when its price or quantity is missing. */
export function amountOf({ number, unitPrice }: Resource): number | undefined {
  const amount = numberIn(number) * numberIn(unitPrice)
  return Number.isNaN(amount) ? undefined : decimal(amount)
}

export const totalsOf = (rows: readonly Resource[]) => ({
  number: decimal(rows.reduce((sum, { number }) => sum + (numberIn(number) || 0), 0)),
  amount: decimal(rows.reduce((sum, row) => sum + (amountOf(row) ?? 0), 0)),
})

/** What the server had nothing for goes back as an empty text. */
const withoutNull = (row: TaskResource) =>
  Object.fromEntries(Object.entries(row).map(([field, value]) => [field, value ?? ''])) as typeof row

/** Resources as they are sent: with numbers for what was typed, and what they cost by that. */
export const sentResources = (rows: readonly TaskResource[]): TaskResource[] =>
  rows.map((row) => ({
    ...withoutNull(row),
    number: numberIn(row.number) || 0,
    unitPrice: numberIn(row.unitPrice) || 0,
    aumount: amountOf(row) ?? 0,
  }))

/** Month and day of a time text: "03.05". */
const dayOf = (time: unknown) => /^\d+-(\d+)-(\d+)/.exec(String(time))?.slice(1).join('.') ?? ''
export const daysOf = ({ startTime, endTime }: Resource) =>
  [startTime, endTime].map(dayOf).filter(Boolean).join(' - ')

export const fullDaysOf = ({ startTime, endTime }: Resource) =>
  [startTime, endTime]
    .filter(Boolean)
    .map((time) => String(time).slice(0, 10))
    .join(' 至 ')

type Text = Column<Resource>['text']
const field =
  (name: keyof Resource): Text =>
  (row) =>
    row[name]

export const columns = {
  index: { title: '序号', width: 60, text: (_, index) => index + 1 },
  type: { title: '资源类型', text: ({ resourceType }) => typeName(resourceType) },
  name: { title: '名称', text: field('name') },
  category: { title: '类别', text: field('category') },
  unit: { title: '单位', text: field('unit') },
  specifications: { title: '规格', text: field('specifications') },
  unitPrice: { title: '单价', text: field('unitPrice') },
  number: { title: '数量', text: field('number') },
  amount: { title: '金额', text: amountOf },
  days: { title: '起止日期', text: daysOf },
} satisfies Record<string, Column<Resource>>

/** Shows a line where there is nothing to say. */
export const dashed = <T>(column: Column<T>): Column<T> => ({
  ...column,
  text: (row, index) => String(column.text?.(row, index) ?? '') || '-',
})

/** What every table says of a resource itself. */
export const ownColumns = [
  columns.name,
  columns.category,
  columns.unit,
  columns.specifications,
  columns.unitPrice,
]

export const taskColumns = {
  task: { title: '所属任务', text: ({ taskName }) => taskName },
  person: { title: '负责人', text: ({ personCharge }) => personCharge },
  step: { title: '任务状态', text: ({ flowItemName }) => stepOf({ flowItemName: flowItemName ?? '' }).name },
  priority: { title: '优先级', text: ({ priorityName }) => priorityName },
} satisfies Record<string, Column<TaskedResource>>
