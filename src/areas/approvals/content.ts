import { isStored, isSystem, withinOf, type Values } from '@/areas/forms/fields'
import { readRecord, type ReadRecord } from '@/areas/forms/record'
import { shownIn } from '@/areas/forms/shown'
import { listOf } from '@/components/wk-form/field'
import { rowsOf } from '@/components/wk-form/form'
import { getFieldValue } from '@/components/wk-form/kinds'
import { isJson, unsigned } from '@/functions/values'
import type { FormField } from '@/utils/api/formConf'
import { GetField, QueryExamineInfo, type ExamineInfo, type WkFormField } from '@/utils/api/officeApprovals'

/*
 * What an approver reads, and nothing else that a server tells: who has signed in when, or how far the approval has come,
 * changes by itself.
 */

/** Of people and files, who and which they are. */
const idsIn = (value: unknown) =>
  listOf(value).map((one) => (isJson(one) ? (one.userId ?? one.fileId ?? one) : one))

function readIn(field: WkFormField, info?: ExamineInfo): unknown {
  if (field.formType === 'detail_table') return rowsOf(field).map((row) => row.map((one) => readIn(one)))
  if (['user', 'single_user', 'file'].includes(field.formType)) return idsIn(field.value)
  return field.formType === 'check_status' ? '' : getFieldValue(field, info)
}

export const officeContent = (info: ExamineInfo, fields: readonly WkFormField[]) => [
  ...fields.map((field) => readIn(field, info)),
  idsIn(info.img),
  idsIn(info.file),
]
export async function officeFields(id: string, examineId: string): Promise<WkFormField[]> {
  return (await GetField({ id, isDetail: 1, examineId, label: 10, type: 1 })).data ?? []
}

/** What people have filled in in a record, or in a row of it. */
const filledIn = (fields: readonly FormField[], values: Values): unknown[] =>
  fields
    .filter((field) => isStored(field) && !isSystem(field))
    .map((field) => {
      const { qvKey, children = [] } = field.__config__
      const { value } = shownIn(field, values)
      return qvKey === 'table' ? listOf<Values>(value).map((row) => filledIn(children, row)) : idsIn(value)
    })

export const recordContent = ({ conf, values }: ReadRecord) =>
  filledIn(
    withinOf(conf.fields).filter(({ __config__ }) => !__config__.isSubTable),
    values,
  )

/** Reads anew what somebody is about to decide about: the record of a form, or else an approval of the office. */
export async function contentNow(typeId: string, mainId?: string): Promise<unknown[]> {
  if (mainId) {
    const record = await readRecord(typeId, mainId)
    return record ? recordContent(record) : []
  }
  const { data: info } = await QueryExamineInfo({ examineId: typeId })
  return officeContent(info, await officeFields(info.categoryId, typeId))
}

/** A few letters that stand for a content: after a change they are others. */
export function markOf(content: readonly unknown[]): string {
  let [one, other] = [5381, 52711]
  for (const letter of JSON.stringify(unsigned(content))) {
    const code = letter.codePointAt(0)!
    one = (Math.imul(one, 33) ^ code) >>> 0
    other = (Math.imul(other, 31) + code) >>> 0
  }
  return one.toString(36) + other.toString(36)
}
