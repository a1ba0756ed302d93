import type { FormField } from '@/utils/api/formConf'

/** Which parts of an option's record hold its text, its value and the options below it. */
export const partsOf = ({ props }: FormField) => ({
  text: props?.label || 'fullName',
  value: props?.value || 'id',
  children: props?.children || 'children',
})

/** What a field holds, as a list: one value, several or none. */
export function listOf(value: unknown): unknown[] {
  if (value === null || value === undefined || value === '') return []
  return Array.isArray(value) ? value : [value]
}
