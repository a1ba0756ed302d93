import { kindNamed } from '@/components/Qv/kinds'
import type { FieldConfig, FormField, ListColumn, ListConf, SearchField } from '@/utils/api/formConf'
import { isEmpty, type Values } from './fields'

/* What a list of records reads out of its design. */

/** A column of a list; the columns of a table in the form are gathered in one. */
export interface ShownColumn {
  prop: string
  label: string
  field: FormField
  sortable?: boolean
  columns?: ShownColumn[]
}

/** A list has no room for long names. A bracket that would stay open goes, with what is left in it. */
const short = (label: string) => {
  const cut = label.slice(0, 4)
  return cut.replace(/[(（][^)）]*$/, '') || cut
}

const fieldOf = ({ prop, label, qvKey, vModel, ...settings }: ListColumn, name = prop): FormField => ({
  ...settings,
  __vModel__: vModel || name,
  __config__: { showLabel: true, ...(settings.__config__ as FieldConfig | undefined), qvKey, label },
})

export function columnsOf(list: readonly ListColumn[]): ShownColumn[] {
  const shown: ShownColumn[] = []
  for (const column of list) {
    const { prop, label, sortable } = column
    const [table = '', name] = prop.split('-')
    if (!name) {
      shown.push({ prop, label: short(label), field: fieldOf(column), sortable })
      continue
    }
    const [group = ''] = label.split('-')
    let owner = shown.find((one) => one.prop === table && one.columns)
    if (!owner) {
      owner = {
        prop: table,
        label: group,
        field: fieldOf({ prop: table, label: group, qvKey: 'table' }),
        columns: [],
      }
      shown.push(owner)
    }
    owner.columns!.push({
      prop: name,
      label: short(label.replace(`${group}-`, '')),
      field: fieldOf(column, name),
    })
  }
  return shown
}

/** "day" and "-day": by which column, and whether from its end. */
export interface SortOption {
  text: string
  value: string
}

export const sortOptions = (columns: readonly ShownColumn[]): SortOption[] =>
  columns
    .filter(({ sortable }) => sortable)
    .flatMap(({ label, prop }) => [
      { text: `${label}升序`, value: prop },
      { text: `${label}降序`, value: `-${prop}` },
    ])

/** Takes an order away, or adds it at the end in place of the other way round. */
export const turnSort = (chosen: readonly string[], value: string): string[] =>
  chosen.includes(value)
    ? chosen.filter((one) => one !== value)
    : [...chosen.filter((one) => one.replace(/^-/, '') !== value.replace(/^-/, '')), value]

export const defaultSort = ({ defaultSortConfig = [] }: ListConf) =>
  defaultSortConfig.map(({ field, sort }) => (sort === 'desc' ? '-' : '') + field)

/** What a search begins with, and returns to. */
export const searchStart = (fields: readonly SearchField[]): Values =>
  Object.fromEntries(
    fields.map(({ id, value, searchMultiple, __config__: { qvKey, isFromParam } }) => {
      const takesList = searchMultiple || kindNamed(qvKey).searched === 'list'
      return [id, isEmpty(value) ? (!isFromParam && takesList ? [] : undefined) : value]
    }),
  )

const keyword: SearchField = {
  id: 'qvKeyword',
  label: '关键词',
  clearable: true,
  __config__: { qvKey: 'input', label: '关键词' },
}

/** The fields to search by, with the settings that their controls have in a search. */
export function searchFieldsOf({ searchList = [] }: ListConf): SearchField[] {
  const all = searchList.some(({ isKeyword }) => isKeyword) ? [keyword, ...searchList] : searchList
  return all.map((field) => {
    const { selectType } = field
    const { qvKey } = field.__config__
    const isTyped = kindNamed(qvKey).searched === 'typed'
    const placeholder = (isTyped ? '请输入' : '请选择') + field.label
    return {
      ...field,
      placeholder: isTyped ? placeholder : field.placeholder || placeholder,
      multiple: field.searchMultiple,
      // What can't be filled in can be sought all the same, and people beyond those whom another field allows.
      disabled: false,
      showCount: false,
      selectType: qvKey === 'userSelect' && selectType !== 'custom' ? 'all' : selectType,
      clearable: true,
      filterable: true,
    }
  })
}

/** The query of a search: what is empty is left out, and the open tab counts in any case. */
export function queryOf(values: Values, tab: Values): string {
  const sought = Object.entries(values).filter(
    ([, value]) => !isEmpty(value) && !(Array.isArray(value) && value.every(isEmpty)),
  )
  const query = { ...Object.fromEntries(sought), ...tab }
  return Object.keys(query).length ? JSON.stringify(query) : ''
}
