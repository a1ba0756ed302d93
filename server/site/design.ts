import type { FieldConfig, FormField } from '@/utils/api/formConf'

/* What the office's designer makes: the fields of a form. */

type Settings = Partial<Omit<FormField, '__config__'>> & { config?: Partial<FieldConfig> }

let lastId = 100

/** A field with its caption. What belongs to the design rather than to the control stands in `config`. */
export function field(
  qvKey: string,
  name: string,
  label: string,
  { config, ...settings }: Settings = {},
): FormField {
  const typed = ['input', 'textarea', 'inputNumber'].includes(qvKey)
  return {
    __vModel__: name,
    __config__: {
      qvKey,
      label,
      showLabel: true,
      formId: ++lastId,
      layout: 'colFormItem',
      ...config,
    },
    placeholder: `${typed ? '请输入' : '请选择'}${label}`,
    clearable: true,
    ...settings,
  }
}

export const required = { config: { required: true } }

/** Options that are their own values. */
export const choices = (...texts: string[]): Settings => ({
  options: texts.map((text) => ({ id: text, fullName: text })),
  props: { label: 'fullName', value: 'id' },
})

/** A button of a list's rows: "detail", "edit" or "remove". */
export const rowButton = (value: string, label: string) => ({ value, label, show: true, event: {} })

/** A heading, a box, tabs: what holds no value of its own. */
export function box(
  qvKey: string,
  children: FormField[] = [],
  { config, ...settings }: Settings = {},
): FormField {
  return { __config__: { qvKey, formId: ++lastId, children, ...config }, ...settings }
}

/** A table in a form. Its rows can be added, copied and removed. */
export function table(
  name: string,
  label: string,
  columns: FormField[],
  { config, ...settings }: Settings = {},
): FormField {
  for (const column of columns) Object.assign(column.__config__, { isSubTable: true, parentVModel: name })
  return {
    __vModel__: name,
    __config__: { qvKey: 'table', label, showTitle: true, formId: ++lastId, children: columns, ...config },
    columnBtnsList: [
      { value: 'copy', label: '复制', show: true },
      { value: 'remove', label: '删除', show: true, showConfirm: true },
    ],
    footerBtnsList: [{ value: 'add', label: '添加一行', show: true }],
    ...settings,
  }
}
