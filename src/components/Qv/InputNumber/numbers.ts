import { grouped, settled } from '@/components/form/NumberBox/numbers'
import type { FormField } from '@/utils/api/formConf'

/** A number as records keep it: as text where it has decimals, so that none gets lost; below zero it never is one. */
export function keptNumber(text: string, { controls }: FormField): number | string {
  const number = Number(text)
  if (!/\d/.test(text) || Number.isNaN(number)) return ''
  return controls || number < 0 || !text.split('.')[1] ? number : text
}

/** A number as people read it. In a record it keeps to its field's bounds, where there are any, and decimals. */
export function shownNumber(value: unknown, field: FormField, bound: boolean): string {
  const text = String(value ?? '')
  if (!/\d/.test(text) || Number.isNaN(Number(text))) return text
  const { min, max, precision, thousands } = field
  const kept = bound ? settled(text, { min: min || undefined, max: max || undefined, precision }) : text
  return thousands ? grouped(kept) : kept
}
