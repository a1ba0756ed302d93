import type { FormConf, FormField, ListConf } from '@/utils/api/formConf'
import type { ModelPermissionEntry } from '@/utils/api/models'
import { modulesIn } from '../modules.ts'
import type { ModelRecord } from './modelRecords.ts'
import type { Person } from './people.ts'

/** A form that the office has designed, with its records. Each file in models/ exports one. */
export interface Model {
  id: string
  fullName: string
  /** 1 a form alone, 2 a list of records, 4 a list that is only read. */
  webType: 1 | 2 | 4
  form: FormConf
  /** What its list has beyond what follows from the form. */
  list?: Partial<ListConf>
  /** What somebody may use of it, where its list or form asks for permissions. */
  permitted?: (me: Person) => Omit<ModelPermissionEntry, 'modelId'>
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

const button = (value: string, label: string) => ({ value, label, show: true, event: {} })

const columnOf = ({ __config__, ...settings }: FormField, group?: FormField) => ({
  ...settings,
  __config__,
  prop: (group ? `${group.__vModel__}-` : '') + settings.__vModel__,
  label: (group ? `${group.__config__.label}-` : '') + __config__.label,
  qvKey: __config__.qvKey,
})

const long = ['textarea', 'editor', 'table', 'qrcode', 'barcode']
const unsought = ['uploadFile', 'uploadImg', 'sign', 'signature', 'editor', 'table', 'switch', 'colorPicker']

/** What the phone is told about a model. */
export function configOf({ id, fullName, webType, form, list, isApproved }: Model) {
  const fields = fieldsOf(form.fields)
  const columnData: ListConf = {
    columnList: fields
      .filter(
        ({ __config__: { qvKey, noShow } }) => !noShow && (qvKey === 'textarea' || !long.includes(qvKey)),
      )
      .map((field) => columnOf(field)),
    columnOptions: fields,
    searchList: fields
      .filter(({ __config__: { qvKey } }) => !unsought.includes(qvKey))
      .map((field) => ({ ...field, id: field.__vModel__!, label: field.__config__.label ?? '' })),
    btnsList: [{ value: 'add', label: '新增' }],
    columnBtnsList: [button('detail', '详情'), button('edit', '编辑'), button('remove', '删除')],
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
