import type { Surroundings } from '@/components/Qv/kinds'
import { cloneJSON } from '@/functions/values'
import type { FormConf, FormField } from '@/utils/api/formConf'
import { getParamList } from '@/utils/qv'
import {
  followed,
  fullName,
  isAttribute,
  isFormula,
  isRelation,
  limitTo,
  withinOf,
  withoutGrids,
  type Values,
} from './fields'
import { calculate } from './formula'

/* A record that is read. The server has put its values into words, with the ids of linked records beside them. */

/** What a field shows of a record, or of a row: its value, and its settings with the text of a linked record. */
export function shownIn(field: FormField, record: Values): { field: FormField; value: unknown } {
  const { __vModel__: name = '', showField, __config__: config } = field
  if (isRelation(field)) {
    const text = String(record[name] ?? '')
    return { field: { ...field, name: text }, value: record[`${name}_id`] ?? text }
  }
  if (!name && isAttribute(field)) return { field, value: record[`${followed(field)}_${showField}`] }
  // A row may lack a column that its form offers; what a new row would begin with was never in it.
  return { field, value: name in record || config.isSubTable ? record[name] : config.defaultValue }
}

/** Lists of texts are read with commas, ranges as they are. */
export const asText = (value: unknown, { __config__: { qvKey } }: FormField) =>
  Array.isArray(value) ? value.join(/^(time|date)Range$/.test(qvKey) ? '' : ',') : value

/** What stands around the fields of a record that is read. */
export const aroundRecord = (
  values: Values,
  record?: Surroundings['record'],
  row = values,
): Surroundings => ({
  values,
  row,
  record,
  parametersOf: (list) => getParamList(list, values),
})

/** The design of a record as somebody may see it, with the formulas worked out that nobody stored. */
export function fieldsToRead(conf: FormConf, record: Values, maySee?: (name: string) => boolean) {
  const shown = withoutGrids(cloneJSON(conf.fields))
  const all = withinOf(shown)
  const kinds = new Map(all.map((field) => [fullName(field).replace('-', '.'), field.__config__.qvKey]))
  const rowsOf = (table?: string) =>
    Array.isArray(record[table ?? '']) ? (record[table ?? ''] as Values[]) : []
  const work = (field: FormField, holder: Values) => {
    holder[field.__vModel__ ?? ''] = calculate(field, (ref) => {
      const [owner = '', column] = ref.split('.')
      const rows = holder === record ? rowsOf(owner) : [holder]
      return { kind: kinds.get(ref), values: column ? rows.map((row) => row[column]) : [record[owner]] }
    })
  }
  for (const field of all) {
    if (!isFormula(field) || field.isStorage !== 0) continue
    const { isSubTable, parentVModel } = field.__config__
    for (const holder of isSubTable ? rowsOf(parentVModel) : [record]) work(field, holder)
  }
  limitTo(maySee, shown)
  return shown
}
