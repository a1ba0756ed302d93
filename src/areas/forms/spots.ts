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
  spots: ReadonlyMap<string, Spot>
}

export interface Table {
  name: string
  field: FormField
  columns: FormField[]
  rows: TableRow[]
  /** The row that somebody used last; scripts mean it when they name none. */
  active?: TableRow
}

let count = 0

/** Only what is shown of a record has no name; it is kept beside it. */
export function spotFor(field: FormField, values: Values, around: Surroundings, row?: TableRow): Spot {
  const name = field.__vModel__ || 'shown'
  const own = field.__vModel__ ? values : reactive<Values>({})
  const key = field.__vModel__ && !row ? name : `${fullName(field)}#${row?.id ?? ++count}`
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

/** "数量(个)" is the column's name and its unit. */
export const nameOfColumn = ({ __config__: { label = '', showLabel } }: FormField) =>
  showLabel ? label.split(/[(（]/)[0]! : ''

const withUnit = ({ addonAfter, __config__: { qvKey, label = '' } }: FormField) =>
  addonAfter || (qvKey.startsWith('input') ? unitIn.exec(label)?.[1] : undefined)

/** Makes a row. Each cell has settings of its own, as its options and limits may follow other cells. */
export function rowOf(table: Table, values: Values, aroundOf: (row: TableRow) => Surroundings): TableRow {
  const spots = new Map<string, Spot>()
  const row: TableRow = { id: ++count, values: reactive(values), spots }
  const around = aroundOf(row)
  for (const column of table.columns) {
    const field: FormField = reactive({
      ...column,
      addonAfter: withUnit(column),
      disabled: table.field.disabled || column.disabled,
    })
    const spot = spotFor(field, row.values, around, row)
    spots.set(column.__vModel__ ?? spot.key, spot)
  }
  return row
}

/** A copy of a row is a record of its own: it has no id, and nobody created it yet. */
export function copyOf({ spots }: TableRow): Values {
  const cells = [...spots.values()].filter(({ field }) => field.__vModel__)
  return Object.fromEntries(
    cells.map(({ name, field, values }) => [name, isSystem(field) ? '' : values[name]]),
  )
}
