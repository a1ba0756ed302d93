import type { FormConf, FormField, ListConf } from '@/utils/api/formConf'
import type { ModelPermissionEntry } from '@/utils/api/models'
import { modulesIn } from '../modules.ts'
import { rowButton } from './design.ts'
import type { ModelRecord } from './modelRecords.ts'
import type { Person } from './people.ts'

/** A form that the office has designed, with its records. Each file in models/ exports one. */
export interface Model {
  id: string
  fullName: string
  /** 1 a form alone, 2 a list of records, 4 a list that is only read. */
  webType: 1 | 2 | 4
  form: FormConf
  /** The fields that its list shows, a table's column as "table-column"; all that are short unless told otherwise. */
  columns?: readonly string[]
  /** What its list has beyond what follows from the form. */
  list?: Partial<ListConf>
  /** What somebody may use of it, where its list or form asks for permissions. `names` are those of all its fields. */
  permitted?: (me: Person, names: readonly string[]) => Omit<ModelPermissionEntry, 'modelId'>
  /** New records have to be approved. */
  isApproved?: boolean
  records: ModelRecord[]
}

export const models = (await modulesIn<{ default: Model }>('site/models')).map(([, model]) => model.default)

/** Every field that has a name, also within boxes; a table counts as one. */
export const fieldsOf = (fields: readonly FormField[]): FormField[] =>
  fields.flatMap((field) => {
    const { qvKey, children = [] } = field.__config__
    return [field.__vModel__ ? field : [], qvKey === 'table' ? [] : fieldsOf(children)].flat()
  })

/** The names of all fields; that of a table's column has the table's and a dash in front. */
export const namesIn = (fields: readonly FormField[]): string[] =>
  fieldsOf(fields).flatMap(({ __vModel__ = '', __config__: { children = [] } }) => [
    __vModel__,
    ...children.map((column) => `${__vModel__}-${column.__vModel__}`),
  ])

const numbers = ['inputNumber', 'calculate', 'dateCalculate', 'rate', 'slider']
let lastRow = 51_000

/** Values as a database gives them back: numbers as such, and the rows of a table with ids and in its own order. */
export function storedAs(fields: readonly FormField[], values: ModelRecord['values']): ModelRecord['values'] {
  const kinds = new Map(fields.map((field) => [field.__vModel__, field.__config__]))
  const store = (name: string, value: unknown) => {
    const { qvKey = '', children = [] } = kinds.get(name) ?? {}
    if (numbers.includes(qvKey) && typeof value === 'string') return value.trim() ? Number(value) : null
    if (qvKey !== 'table' || !Array.isArray(value)) return value
    return value.map((row: ModelRecord['values']) => {
      const { id, ...cells } = storedAs(fieldsOf(children), row)
      return { id: id || String(++lastRow), ...Object.fromEntries(Object.entries(cells).sort()) }
    })
  }
  return Object.fromEntries(Object.entries(values).map(([name, value]) => [name, store(name, value)]))
}
for (const { form, records } of models)
  for (const record of records) record.values = storedAs(fieldsOf(form.fields), record.values)

const columnOf = ({ __config__, ...settings }: FormField, group?: FormField) => ({
  ...settings,
  __config__,
  prop: (group ? `${group.__vModel__}-` : '') + settings.__vModel__,
  label: (group ? `${group.__config__.label}-` : '') + __config__.label,
  qvKey: __config__.qvKey,
  sortable: ['datePicker', 'inputNumber'].includes(__config__.qvKey),
})

const long = ['textarea', 'editor', 'table', 'qrcode', 'barcode']
const unsought = [
  'relationForm',
  'relationFormAttr',
  'popupSelect',
  'popupAttr',
  'uploadFile',
  'uploadImg',
  'sign',
  'signature',
  'editor',
  'table',
  'switch',
  'colorPicker',
]

/** A column by its name, also that of a table. */
function columnNamed(fields: readonly FormField[], name: string) {
  const [own, column] = name.split('-')
  const field = fields.find(({ __vModel__ }) => __vModel__ === own)
  if (!column) return field ? [columnOf(field)] : []
  const inTable = field?.__config__.children?.find(({ __vModel__ }) => __vModel__ === column)
  return inTable ? [columnOf(inTable, field)] : []
}

/** What the phone is told about a model. */
export function configOf({ id, fullName, webType, form, columns, list, isApproved }: Model) {
  const fields = fieldsOf(form.fields)
  const shown = columns?.flatMap((name) => columnNamed(fields, name))
  const columnData: ListConf = {
    columnList:
      shown ??
      fields
        .filter(
          ({ __config__: { qvKey, noShow } }) => !noShow && (qvKey === 'textarea' || !long.includes(qvKey)),
        )
        .map((field) => columnOf(field)),
    columnOptions: fields,
    searchList: fields
      .filter(({ __config__: { qvKey } }) => !unsought.includes(qvKey))
      .map((field) => ({ ...field, id: field.__vModel__!, label: field.__config__.label ?? '' })),
    btnsList: [{ value: 'add', label: '新增' }],
    columnBtnsList: [rowButton('detail', '详情'), rowButton('edit', '编辑'), rowButton('remove', '删除')],
    customBtnsList: [],
    hasPage: true,
    pageSize: 20,
    ...list,
  }
  return {
    id: `menu-${id}`,
    fullName,
    webType,
    enableFlow: Number(!!isApproved),
    formData: JSON.stringify(form),
    appColumnData: JSON.stringify(columnData),
  }
}
