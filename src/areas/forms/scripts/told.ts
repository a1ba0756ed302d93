import { kindOf } from '@/components/Qv/kinds'
import { choiceOf, partsOf } from '@/components/Qv/options'
import { useBaseStore } from '@/store/modules/base'
import type { FormField, Option } from '@/utils/api/formConf'
import { hasOptions, isEmpty, isList, isOff, listOf, sameId } from '../fields'
import { momentOf } from '../formula'

/** What somebody's choice of "月结" came to. A text or a number is the same in both. */
interface Told {
  /** The form held this from then on: 3. */
  value: unknown
  /** The script of the field was given this: `{ id: 3, fullName: '月结' }`. */
  data: unknown
}

/**
 * Finds both again in a stored record, which holds the value or, for readers, its words. Nothing comes of people and linked
 * records: their scripts were given all that is known of them, and the record has only an id or a name.
 */
export async function toldOf(field: FormField, held: unknown, inWords: boolean): Promise<Told | undefined> {
  const { qvKey, dataType, dictionaryType } = field.__config__
  const same = (value: unknown): Told => ({ value, data: value })
  if (isEmpty(held)) return undefined
  if (qvKey === 'switch') return same(isOff(held) ? 0 : 1)
  const { holds } = kindOf(field)
  if (holds === 'number') return same(momentOf(held))
  if (!hasOptions(field)) return holds ? same(held) : undefined

  const { text, value, children } = partsOf(field)
  const within = (options?: readonly Option[] | null): Option[] =>
    (options ?? []).flatMap((option) => [option, ...within(option[children] as Option[])])
  const isKept = dataType === 'dictionary'
  const options = within(isKept ? await useBaseStore().getDicDataSelector(dictionaryType) : field.options)
  const multiple = isList(field)
  const parts = multiple && typeof held === 'string' ? held.split(',') : listOf(held)
  // One option may be called what another one has as its value.
  const [first, second] = inWords ? [text, value] : [value, text]
  const find = (key: string, part: unknown) => options.find((option) => sameId(option[key], part))
  const picked = parts.flatMap<Option>((part) => find(first, part) ?? find(second, part) ?? [])
  if (picked.length < parts.length) return undefined
  const values = picked.map((option) => option[value])
  const [own, records] = choiceOf({ multiple }, values, picked)
  return { value: Array.isArray(held) ? held : own, data: records }
}
