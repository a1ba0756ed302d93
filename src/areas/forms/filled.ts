import { partsOf } from '@/components/Qv/options'
import type { FormField } from '@/utils/api/formConf'
import { untouched } from './defaults'
import { isEmpty, isFormula, isOff, isSystem, listOf, sameId, type Values } from './fields'

/** A first value as a record holds it, and in words as the server writes it for those who read. */
function looksOf(field: FormField, first: unknown): unknown[] {
  const { text, value } = partsOf(field)
  const nameOf = (id: unknown) => field.options?.find((option) => sameId(option[value], id))?.[text] ?? id
  return [first, listOf(first).map(nameOf)]
}

/**
 * Whether somebody has filled in what a record holds in a field, which then isn't what it began with. Nobody knows that where
 * it begins with the current moment, place or person.
 */
export function isFilled(field: FormField, value: unknown): boolean | undefined {
  const { qvKey, children = [], defaultValue, defaultCurrent } = field.__config__
  if (isEmpty(value) || isFormula(field) || isSystem(field)) return false
  if (defaultCurrent || field.autoLocation) return undefined
  if (qvKey === 'table')
    return listOf(value).some((row) =>
      children.some((column) => isFilled(column, (row as Values)[column.__vModel__ ?? ''])),
    )
  if (qvKey === 'switch') return isOff(value) === !!Number(defaultValue)
  const firsts = [defaultValue, untouched(field)].filter((first) => !isEmpty(first))
  return !firsts.some((first) => looksOf(field, first).some((look) => sameId(look, value)))
}
