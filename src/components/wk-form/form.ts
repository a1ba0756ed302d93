import type { Rule } from '@/components/form/FormFrame/rules'
import { cloneJSON, isJson } from '@/functions/values'
import { $isEmpty } from '@/utils/app'
import { QueryFieldOptions, type OaExamineSaveRequest, type WkFormField } from '@/utils/api/officeApprovals'
import { isHidden, isOn, listOf } from './field'
import { getFieldValue, kindOf } from './kinds'
import { isRemote, type Offered } from './records'

/** The rows of a table, each with its fields. */
export const rowsOf = ({ value }: WkFormField) => listOf<WkFormField[]>(value).filter(Array.isArray)

/** Another row of a table, which shares nothing with those before it. */
export const newRow = ({ defaultValue }: WkFormField): WkFormField[] =>
  cloneJSON(listOf<WkFormField>(defaultValue)).map(openField)

/** A field of the office as its form begins: with what is stored, or its default. */
export function openField(field: WkFormField): WkFormField {
  const { formType, value, defaultValue } = field
  if (formType === 'detail_table') {
    const rows = rowsOf(field).map((row) => row.map(openField))
    return { ...field, value: rows.length || $isEmpty(defaultValue) ? rows : [newRow(field)] }
  }
  const stored = $isEmpty(value) && defaultValue ? cloneJSON(defaultValue) : (value ?? '')
  const { read } = kindOf(field)
  return { ...field, value: read ? read(stored, field) : stored }
}

/** The fields, also those in the rows of tables. */
const allOf = (fields: readonly WkFormField[]): WkFormField[] =>
  fields.flatMap((field) => (field.formType === 'detail_table' ? rowsOf(field).flatMap(allOf) : field))

/** Finds out what the fields offer that are linked to records of the company. */
export async function loadOffered(fields: readonly WkFormField[]): Promise<Offered> {
  const kinds = new Set(allOf(fields).flatMap(({ formType }) => (isRemote(formType) ? formType : [])))
  const load = (kind: string) =>
    QueryFieldOptions(kind).then(
      ({ data }) => data ?? [],
      () => undefined,
    )
  return Object.fromEntries(await Promise.all([...kinds].map(async (kind) => [kind, await load(kind)])))
}

function hasNothing({ formType, setting }: WkFormField, offered: Offered) {
  if (formType === 'field_tag') return !setting?.some((group) => isJson(group) && !$isEmpty(group.labelList))
  // As long as nobody knows what there is, there may be something.
  return isRemote(formType) ? offered[formType]?.length === 0 : !setting?.length
}

/** Whether somebody can be asked for a value. */
export function canFill(field: WkFormField, offered: Offered = {}): boolean {
  const { control, chooses } = kindOf(field)
  const isFixed = isOn(field.disabled) || isOn(field.autoGeneNumber)
  return !!control && !isFixed && !(chooses && hasNothing(field, offered))
}

const isMissing = (field: WkFormField) =>
  !getFieldValue(field).trim() || (field.formType === 'date_interval' && listOf(field.value).includes(null))

const typed = new Set(['text', 'email', 'website', 'mobile', 'textarea', 'number', 'floatnumber', 'percent'])

/** What has to be filled in before the form can be sent. A field is known by its place, `at` is that of its table's row. */
export const rulesOf = (fields: readonly WkFormField[], offered: Offered = {}, at = ''): Rule[] =>
  fields.flatMap((field, index): Rule[] => {
    const place = `${at}${index}`
    if (isHidden(field)) return []
    if (field.formType === 'detail_table')
      return isOn(field.disabled)
        ? []
        : rowsOf(field).flatMap((row, at) => rulesOf(row, offered, `${place}.${at}.`))
    if (!isOn(field.isNull) || !canFill(field, offered)) return []
    return [[place, !isMissing(field), `请${typed.has(field.formType) ? '填写' : '选择'}${field.name}`]]
  })

type Saved = OaExamineSaveRequest['field'][number]

const savedOf = (field: WkFormField): Saved => {
  const { fieldName, name, type, fieldId, fieldType } = field
  return { fieldName, name, type, fieldId, value: field.value, fieldType }
}

/** The form as it is saved: its fields, and their values by name. */
export function getForm(fields: readonly WkFormField[]): { field: Saved[]; entity: Record<string, unknown> } {
  const field = fields.filter(({ formType }) => formType !== 'desc_text').map(savedOf)
  return { field, entity: Object.fromEntries(field.map(({ fieldName, value }) => [fieldName, value])) }
}
