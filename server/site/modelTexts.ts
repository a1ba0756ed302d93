/*
 * Turns the stored values of model records into the text that lists show. shownRecords runs
 * textsOf over each record, which picks a way of writing by the kind of field: ids become names
 * through nameOf, and links to other records or interfaces are resolved by linkedRows. Tables
 * inside a record go through textsOf again, row by row.
 */
import dayjs from 'dayjs'
import type { FormField, Option } from '@/utils/api/formConf'
import { dataInterfaces } from './dataInterfaces.ts'
import { memberName } from './directories.ts'
import { optionText } from './dictionaries.ts'
import { fieldsOf, models, type Model } from './models.ts'
import type { ModelRecord } from './modelRecords.ts'
import { companyOf, departmentOf } from './projectCompanies.ts'
import { regionName } from './regions.ts'

type Values = Record<string, unknown>

/**
 * 0 and false count as values, so a switch that is off still gets its text.
 */
const listOf = (value: unknown): unknown[] =>
  Array.isArray(value) ? value : value === undefined || value === null || value === '' ? [] : [value]

/**
 * Searches depth first through the children and compares as text, so an id of 3 finds '3'.
 */
function optionIn(options: readonly Option[], id: unknown, key: string): Option | undefined {
  for (const option of options) {
    const found = String(option[key]) === String(id) ? option : optionIn(option.children ?? [], id, key)
    if (found) return found
  }
}

/** What a value is called, wherever it comes from. */
function nameOf(id: unknown, { options = [], props }: FormField): string {
  // The first source that knows the id wins, the field's own options before all others; an id that
  // nobody knows is shown as it is.
  const option = optionIn(options, id, props?.value ?? 'id')
  const own = String(id)
  return String(
    option?.[props?.label ?? 'fullName'] ??
      optionText(id) ??
      memberName(own) ??
      departmentOf(own)?.departmentName ??
      companyOf(own)?.companyName ??
      regionName(own) ??
      id,
  )
}

/** The rows elsewhere that a value points to. */
function linkedRows({ modelId, interfaceId = '', propsValue = '' }: FormField, value: unknown): Values[] {
  // The id comes last, so that a value of the same name can't replace the one that the search
  // below needs.
  const records: Values[] | undefined = modelId
    ? models.find(({ id }) => id === modelId)?.records.map(({ id, values }): Values => ({ ...values, id }))
    : dataInterfaces[interfaceId]?.({})
  // Rows keep the order of the value, and keys without a row are dropped.
  return listOf(value).flatMap((key) => {
    const row = records?.find((one) => String(one[modelId ? 'id' : propsValue]) === String(key))
    return row ? [row] : []
  })
}

const asTheyAre = ['uploadFile', 'uploadImg', 'rate', 'slider', 'inputNumber', 'calculate', 'dateCalculate']
/**
 * Numbers in these fields are written as dates; other values stay unchanged. dayjs wants YYYY and
 * DD where the formats have yyyy and dd.
 */
const moments = ['datePicker', 'createTime', 'modifyTime']

/** The values of a record as people read them. Those that point elsewhere keep their id beside their name. */
export function textsOf(fields: readonly FormField[], values: Values): Values {
  const texts = { ...values }
  for (const field of fields) {
    const {
      __vModel__: name = '',
      __config__: { qvKey, children = [] },
      format = 'yyyy-MM-dd',
    } = field
    const value = values[name]
    if (!listOf(value).length || asTheyAre.includes(qvKey)) continue
    // The kinds that link to rows must be tested before the pattern for selects, which popupSelect
    // would match too. There, the inner join is for paths: [['a','b'],['c','d']] with multiple
    // becomes 'A/B,C/D', and a single ['a','b'] becomes 'A/B'.
    if (qvKey === 'table')
      texts[name] = listOf(value).map((row) => textsOf(fieldsOf(children), row as Values))
    else if (['relationForm', 'popupSelect', 'popupTableSelect'].includes(qvKey)) {
      const rows = linkedRows(field, value)
      // Other fields show what else is known of it.
      for (const [column, text] of Object.entries(rows[0] ?? {})) texts[`${name}_${column}`] = text
      texts[name] = rows.map((row) => row[field.relationField ?? ''] ?? '').join()
      // Must follow the loop above, which may have written the row's own id under this key; the
      // stored value, possibly a list, has to win.
      texts[`${name}_id`] = value
    } else if (moments.includes(qvKey) && typeof value === 'number')
      texts[name] = dayjs(value).format(format.replace('yyyy', 'YYYY').replace('dd', 'DD'))
    else if (qvKey === 'switch') texts[name] = value ? '是' : '否'
    else if (/select|radio|checkbox|cascader/i.test(qvKey))
      texts[name] = listOf(value)
        .map((one) =>
          listOf(one)
            .map((id) => nameOf(id, field))
            .join('/'),
        )
        .join(field.multiple || qvKey === 'checkbox' ? ',' : '/')
  }
  return texts
}

/** Records as lists show them. */
export function shownRecords({ form }: Model, records: readonly ModelRecord[]) {
  // The record's own properties are spread after the texts, so a form field named id or
  // creatorTime can't hide them.
  const fields = fieldsOf(form.fields)
  return records.map(
    ({ values, ...record }) => ({ ...textsOf(fields, values), ...record }) as Values & ModelRecord,
  )
}
