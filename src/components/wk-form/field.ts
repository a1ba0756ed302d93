import { $isEmpty } from '@/utils/app'
import type { WkFormField } from '@/utils/api/officeApprovals'

/** What the control of a field gets beside its `modelValue`, which is the value as it is saved. */
export interface FieldProps {
  field: WkFormField
}

/** Flags come as they are, or as 0 and 1. */
export const isOn = (flag: unknown) => flag === true || Number(flag) === 1

export const isHidden = ({ show }: Pick<WkFormField, 'show'>) => show === false || show === 0

export const textOf = (value: unknown) =>
  $isEmpty(value) ? '' : typeof value === 'object' ? JSON.stringify(value) : String(value)

/** A list as it is, and a single value as a list of one. */
export const listOf = <T = unknown>(value: unknown): T[] =>
  $isEmpty(value) ? [] : ((Array.isArray(value) ? value : [value]) as T[])

/** Emoji and other rare characters are more than the office can store. */
export const plainText = (text: string) => text.replace(/[\ud800-\udfff]/g, '')
