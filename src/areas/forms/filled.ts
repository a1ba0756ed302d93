import { partsOf } from '@/components/Qv/options'
import { cloneJSON } from '@/functions/values'
import type { FormConf, FormField } from '@/utils/api/formConf'
import { untouched } from './defaults'
import {
  isEmpty,
  isFormula,
  isOff,
  isSystem,
  listOf,
  sameId,
  scriptsOf,
  withinOf,
  type Values,
} from './fields'

/* Fields that a design hides until a script shows them. */

const writesOnly = /\bset(?:FormData|Required|Disabled)\s*\(\s*(['"`]).*?\1/g

/** Tells which fields scripts can show: those named where they do so, and not only to write to them. */
function canBeShown(conf: FormConf) {
  const texts = scriptsOf(conf)
    .filter((text) => text.includes('setShowOrHide'))
    .map((text) => text.replace(writesOnly, ''))
  return (name: string) =>
    texts.some((text) => [`'${name}'`, `"${name}"`, `\`${name}\``].some((quoted) => text.includes(quoted)))
}

/** A first value as a record holds it, and in words as the server writes it for those who read. */
function looksOf(field: FormField, first: unknown): unknown[] {
  const { text, value } = partsOf(field)
  const nameOf = (id: unknown) => field.options?.find((option) => sameId(option[value], id))?.[text] ?? id
  return [first, listOf(first).map(nameOf)]
}

/** Whether a record holds more in a field than one where nobody has seen it. */
export function isFilled(field: FormField, value: unknown): boolean {
  const { qvKey, children = [], defaultValue, defaultCurrent } = field.__config__
  // These fill themselves in.
  if (isEmpty(value) || isSystem(field) || defaultCurrent || field.autoLocation) return false
  if (qvKey === 'table')
    return listOf(value).some((row) =>
      children.some((column) => isFilled(column, (row as Values)[column.__vModel__ ?? ''])),
    )
  if (qvKey === 'switch') return isOff(value) === !!Number(defaultValue)
  if (isFormula(field)) return Number(value) !== 0
  const firsts = [defaultValue, untouched(field)].filter((first) => !isEmpty(first))
  return !firsts.some((first) => looksOf(field, first).some((look) => sameId(look, value)))
}

/**
 * Scripts show a field to whoever fills it in. Whoever reads the record later, or corrects it, sees it in any case where the
 * record holds something in it.
 */
export function showFilled(conf: FormConf, record: Values) {
  const canShow = canBeShown(conf)
  for (const field of withinOf(conf.fields)) {
    const { __vModel__: name, __config__: config } = field
    if (config.noShow && !config.isSubTable && name && isFilled(field, record[name]) && canShow(name))
      config.noShow = false
  }
}

/** A design with the fields in sight that scripts have shown for the writer of a record (`scripts/replay.ts`). */
export function asSeen(conf: FormConf, seen: Record<string, boolean> = {}): FormConf {
  const fields = cloneJSON(conf.fields ?? [])
  for (const { __vModel__: name = '', __config__: config } of withinOf(fields))
    if (name in seen && !config.isSubTable) config.noShow = !seen[name]
  return { ...conf, fields }
}
