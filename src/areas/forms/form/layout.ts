import { reactive } from 'vue'
import type { Surroundings } from '@/components/Qv/kinds'
import { cloneJSON } from '@/functions/values'
import type { FormConf, FormField, Parameter } from '@/utils/api/formConf'
import { getParamList } from '@/utils/qv'
import { currentOf, untouched, type Profile } from '../defaults'
import { asSeen, isAttribute, isEmpty, limitTo, withinOf, withoutGrids, type Values } from '../fields'
import { rowOf, spotFor, tableOf, type Spot, type Table, type TableRow } from '../spots'

/** Which fields scripts have shown, required or disabled, by the name of their tool. */
export type Ruled = Partial<
  Record<'setShowOrHide' | 'setRequired' | 'setDisabled', Record<string, boolean>>
> & {
  /** What fields that the design hides held before somebody had them in sight. */
  before?: Values
}

/** A form as somebody left it. */
export interface FormLeft {
  /** What they had changed; of a new record, all that it holds. */
  form: Values
  /** The stored record in which they had changed it. */
  before?: Values
  /** What went out and may have arrived, though its reply was lost. */
  sent?: Values
  ruled?: Ruled
  /** The names of what they had changed. */
  typed?: string[]
}

export interface FormStart {
  /** The stored values, with `id` and `flowId`; none for a new record. */
  record?: Values
  /** Which of its fields scripts had shown or hidden for its writer. */
  seen?: Record<string, boolean>
  /** The record that its QR codes name. */
  named?: Surroundings['record']
  me?: Profile
  /** The form opens again as it was left. */
  draft?: FormLeft
  /** Whether the person may see a field, by its full name. */
  maySee?: (name: string) => boolean
  /** Everything is only read. */
  locked?: boolean
  /** Somebody fills it in who followed a link: tables offer new rows and nothing else. */
  isShortLink?: boolean
}

/** Lays a record into a design: each field gets a place for its value, each table its rows. */
export function layOut(conf: FormConf, { record = {}, seen, named, me = {}, maySee, locked }: FormStart) {
  const fields = reactive(withoutGrids(asSeen(conf, seen).fields))
  const all = withinOf(fields)
  const values: Values = reactive({ id: record.id ?? null, flowId: record.flowId ?? '' })
  const spots = new Map<string, Spot>()
  const tables = new Map<string, Table>()
  const ofField = new WeakMap<FormField, Spot>()

  limitTo(maySee, fields)
  for (const field of all) if (locked && field.__vModel__) field.disabled = true

  /** A field as another one names it; a column is that of the same row. */
  function valueAt(name: string, row?: TableRow) {
    const [table = '', column] = name.split('-')
    const isHere = column && row && tables.get(table)?.rows.includes(row)
    return isHere ? row.values[column] : values[name]
  }
  const aroundOf = (row?: TableRow): Surroundings => ({
    values,
    row: row?.values ?? values,
    record: named,
    parametersOf: (list?: readonly Parameter[]) => getParamList(list, values, (name) => valueAt(name, row)),
  })
  const around = aroundOf()

  /** What a field begins with, unless the record says so. */
  function beginning(field: FormField, isNew = true) {
    const { defaultCurrent, defaultValue } = field.__config__
    const current = isNew && defaultCurrent ? currentOf(field, me, Date.now()) : undefined
    const start = current ?? (defaultValue === undefined ? undefined : cloneJSON(defaultValue))
    return isNew && isEmpty(start) ? (untouched(field) ?? start) : start
  }
  /** A row of a table: a stored one as it is, a new one with what its columns begin with. */
  function newRow(table: Table, source?: Values) {
    const own = { ...source }
    for (const column of table.columns)
      if (column.__vModel__ && !source) own[column.__vModel__] = beginning(column)
    return rowOf(table, own, aroundOf)
  }
  /** What a script or a picked record writes into a row, with what its switches and sliders show without that. */
  function completed(table: Table, source: Values) {
    const own = { ...source }
    for (const column of table.columns) {
      const shown = untouched(column)
      if (column.__vModel__ && shown !== undefined) own[column.__vModel__] ??= shown
    }
    return own
  }
  /** The record lists the rows of a table in their order. */
  const list = (table: Table) => (values[table.name] = table.rows.map((row) => row.values))

  function place(fields: readonly FormField[]) {
    for (const field of fields) {
      const { __vModel__: name, __config__: config } = field
      const stored = name && name in record ? record[name] : undefined
      if (config.qvKey === 'table') {
        const table = tableOf(field)
        tables.set(table.name, table)
        const rows = stored ?? config.defaultValue
        table.rows = Array.isArray(rows) ? rows.map((row: Values) => newRow(table, row)) : []
        list(table)
        continue
      }
      if (name || isAttribute(field)) {
        const spot = spotFor(field, values, around)
        spots.set(spot.key, spot)
        ofField.set(field, spot)
        if (name) values[name] = name in record ? stored : beginning(field, !record.id)
      }
      place(config.children ?? [])
    }
  }
  place(fields)

  const tableAround = ({ row, field }: Spot) =>
    row ? tables.get(field.__config__.parentVModel ?? '') : undefined
  return {
    fields,
    /** The fields at every depth. */
    all,
    values,
    spots,
    tables,
    around,
    valueAt,
    newRow,
    completed,
    list,
    /** The table in which a field stands. */
    tableAround,
    /** The settings of a field or a table, as they hold now. */
    settingsOf: (name: string) => (spots.get(name) ?? tables.get(name))?.field,
    /** Where the value of a field stands; a heading has none. */
    spotOf: (field: FormField) => ofField.get(field),
    /** The places of a field: one in the form, or one in each row. */
    spotsOf(field: FormField): Spot[] {
      const { isSubTable, parentVModel = '' } = field.__config__
      const table = isSubTable && tables.get(parentVModel)
      if (table) return table.rows.flatMap((row) => row.spots.get(field) ?? [])
      const spot = ofField.get(field)
      return spot ? [spot] : []
    },
  }
}

export type Layout = ReturnType<typeof layOut>
