import type { FormField } from '@/utils/api/formConf'

/** Which parts of an option's record hold its text, its value and the options below it. */
export const partsOf = ({ props }: FormField) => ({
  text: props?.label || 'fullName',
  value: props?.value || 'id',
  children: props?.children || 'children',
})

/** How a field with a tree looks: before its options are there, nobody could see what they would change. */
export const treeLook = ({ placeholder, disabled, loading }: FormField) => ({
  placeholder: loading ? '加载中...' : placeholder,
  disabled: disabled || loading,
})

/** What a field holds, as a list: one value, several or none. */
export function listOf(value: unknown): unknown[] {
  if (value === null || value === undefined || value === '') return []
  return Array.isArray(value) ? value : [value]
}

/** What a field tells of a choice: its value and its record, or all of them where it takes several. */
export const choiceOf = <R>(
  { multiple }: Pick<FormField, 'multiple'>,
  values: readonly unknown[],
  records: readonly R[],
): [value: unknown, picked?: R | readonly R[]] =>
  multiple ? [values, records] : [values[0] ?? '', records[0]]
