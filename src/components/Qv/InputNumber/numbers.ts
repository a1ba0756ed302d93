import { grouped, settled } from '@/components/form/NumberBox/numbers'
import type { FormField } from '@/utils/api/formConf'

/** A number as records keep it: as text where it has decimals, so that none gets lost; below zero it never is one. */
export function keptNumber(text: string, { controls }: FormField): number | string {
  const number = Number(text)
  if (!/\d/.test(text) || Number.isNaN(number)) return ''
  return controls || number < 0 || !text.split('.')[1] ? number : text
}

/** A number as people read it. A sum may lie beyond the bounds of its field: they are for those who type. */
export function shownNumber(value: unknown, { thousands, precision }: Partial<FormField>): string {
  const text = String(value ?? '')
  if (!/\d/.test(text) || Number.isNaN(Number(text))) return text
  const number = settled(text, { precision })
  return thousands ? grouped(number) : number
}
