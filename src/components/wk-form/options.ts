import { isJson } from '@/functions/values'
import type { WkFormField } from '@/utils/api/officeApprovals'
import { textOf } from './field'

export interface Option {
  label: string
  value: string
}

/** Whoever takes this option writes in their own words what it is. */
export const other = '其他'

/** What a field offers. Some options are texts, others are records, and are named by `label` or `name`. */
export const optionsOf = ({ setting }: Pick<WkFormField, 'setting'>): Option[] =>
  (setting ?? []).map((option) => {
    if (!isJson(option)) return { label: textOf(option), value: textOf(option) }
    const label = textOf(option.label ?? option.name)
    return { label, value: textOf(option.value ?? label) }
  })

/** The option that a value stands for: a text in somebody's own words stands for "其他". */
export function optionFor(options: readonly Option[], value: string): Option | undefined {
  return options.find((option) => option.value === value) ?? options.find((option) => option.value === other)
}

/** What a flow is told of a field, to find its way by. */
export function conditionOf(field: WkFormField): unknown {
  const { formType, value } = field
  if (formType !== 'select' && formType !== 'checkbox') return value ?? ''
  const options = optionsOf(field)
  return [value]
    .flat()
    .filter((one) => one !== '' && one !== null && one !== undefined)
    .map((one) => optionFor(options, String(one))?.value ?? one)
    .join()
}
