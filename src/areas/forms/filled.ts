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
  namedIn,
  sameId,
  scriptsOf,
  type Values,
} from './fields'

/* Fields that a design hides until a script shows them. */

const writesOnly = /\bset(?:FormData|Required|Disabled)\s*\(\s*(['"`]).*?\1/g

/** Tells which fields these scripts can show: those named where they do so, and not only to write to them. */
export function shownBy(scripts: readonly string[]) {
  const texts = scripts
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
  if (isEmpty(value) || isFormula(field) || isSystem(field) || defaultCurrent || field.autoLocation)
    return false
  if (qvKey === 'table')
    return listOf(value).some((row) =>
      children.some((column) => isFilled(column, (row as Values)[column.__vModel__ ?? ''])),
    )
  if (qvKey === 'switch') return isOff(value) === !!Number(defaultValue)
  const firsts = [defaultValue, untouched(field)].filter((first) => !isEmpty(first))
  return !firsts.some((first) => looksOf(field, first).some((look) => sameId(look, value)))
}

/**
 * The design of a record with the fields in sight that its writer had: what is filled in, and what scripts had shown
 * (`scripts/replay.ts`).
 */
export function asSeen(conf: FormConf, record: Values, seen: Record<string, boolean> = {}): FormConf {
  const fields = cloneJSON(conf.fields ?? [])
  const canShow = shownBy(scriptsOf({ ...conf, fields }))
  for (const [name, field] of namedIn(fields)) {
    const config = field.__config__
    if (name in seen) config.noShow = !seen[name]
    else if (config.noShow && isFilled(field, record[name]) && canShow(name)) config.noShow = false
  }
  return { ...conf, fields }
}
