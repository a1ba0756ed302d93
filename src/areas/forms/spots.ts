import { reactive, shallowReactive } from 'vue'
import type { Surroundings } from '@/components/Qv/kinds'
import type { FormField } from '@/utils/api/formConf'
import { fullName, isSystem, type Values } from './fields'

/** A place for a value: a field of the form, or a column's in one row of a table. */
export interface Spot {
  /** Tells it from all others of the form; the row of the form is called so. */
  key: string
  name: string
  /** Its settings as they hold now. */
  field: FormField
  /** The record that holds its value: the form's, or a row's. */
  values: Values
  row?: TableRow
  around: Surroundings
}

export interface TableRow {
  id: number
  values: Values
  /** A cell for each column, as two of them may have the same name, or none. */
  spots: ReadonlyMap<FormField, Spot>
}

export interface Table {
  name: string
  field: FormField
  columns: FormField[]
  rows: TableRow[]
  /** The row that somebody used last; scripts mean it when they name none. */
  active?: TableRow
}

/** Scripts write copies of the rows that they were given: the values of which row a copy was made of. */
export const madeOf = new WeakMap<object, Values>()

let count = 0

/** Only what is shown of a record has no name; it is kept beside it. */
export function spotFor(field: FormField, values: Values, around: Surroundings, row?: TableRow): Spot {
  const name = field.__vModel__ || 'shown'
  const own = field.__vModel__ ? values : reactive<Values>({})
  const key = !field.__vModel__ ? `#${++count}` : row ? `${fullName(field)}#${row.id}` : name
  return { key, name, field, values: own, row, around }
}

export const tableOf = (field: FormField): Table =>
  shallowReactive({
    name: field.__vModel__ ?? '',
    field,
    columns: field.__config__.children ?? [],
    rows: [],
  })

const unitIn = /[(（]([^)）]*)[)）]/

const isTyped = ({ __config__: { qvKey } }: FormField) => qvKey.startsWith('input')

/** "数量(个)" is the column's name and its unit, which stands behind what is typed. */
export const nameOfColumn = (column: FormField) => {
  const { label = '', showLabel } = column.__config__
  if (!showLabel) return ''
  return isTyped(column) ? label.split(/[(（]/)[0]! : label
}

const withUnit = (column: FormField) =>
  column.addonAfter || (isTyped(column) ? unitIn.exec(column.__config__.label ?? '')?.[1] : undefined)

/** Makes a row. Each cell has settings of its own, as its options and limits may follow other cells. */
export function rowOf(table: Table, values: Values, aroundOf: (row: TableRow) => Surroundings): TableRow {
  const spots = new Map<FormField, Spot>()
  const row: TableRow = { id: ++count, values: reactive(values), spots }
  const around = aroundOf(row)
  for (const column of table.columns) {
    const field: FormField = reactive({
      ...column,
      addonAfter: withUnit(column),
      disabled: table.field.disabled || column.disabled,
    })
    spots.set(column, spotFor(field, row.values, around, row))
  }
  return row
}

/** The cell of a row that holds the value of this name. */
export const cellOf = ({ spots }: TableRow, name: string) =>
  [...spots.values()].find(({ field }) => field.__vModel__ === name)

/** A copy of a row is a record of its own: it has no id, and nobody created it yet. */
export function copyOf({ spots }: TableRow): Values {
  const cells = [...spots.values()].filter(({ field }) => field.__vModel__)
  return Object.fromEntries(
    cells.map(({ name, field, values }) => [name, isSystem(field) ? '' : values[name]]),
  )
}
