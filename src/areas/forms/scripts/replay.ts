import { kindOf } from '@/components/Qv/kinds'
import { choiceOf, partsOf } from '@/components/Qv/options'
import { known, thingOf } from '@/platform/resting'
import { useBaseStore } from '@/store/modules/base'
import type { FormConf, FormField, Option } from '@/utils/api/formConf'
import {
  hasOptions,
  isEmpty,
  isFormula,
  isList,
  isOff,
  listOf,
  namedIn,
  sameId,
  scriptsOf,
  type Values,
} from '../fields'
import { isFilled, shownBy } from '../filled'
import { momentOf } from '../formula'
import { knowledge, onlineUtils } from './onlineUtils'

/**
 * What a field told when somebody filled in what a record holds, be it as a value or in words: the value, and of a choice
 * its record. Nothing where the record doesn't say it: scripts hear all that is known of a person or a linked record.
 */
async function toldOf(
  field: FormField,
  held: unknown,
  inWords: boolean,
): Promise<[value?: unknown, picked?: unknown]> {
  const { qvKey, dataType, dictionaryType } = field.__config__
  if (isEmpty(held)) return []
  if (qvKey === 'switch') return [isOff(held) ? 0 : 1]
  const { holds } = kindOf(field)
  if (holds === 'number') return [momentOf(held)]
  if (!hasOptions(field)) return holds ? [held] : []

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
  if (picked.length < parts.length) return []
  const values = picked.map((option) => option[value])
  const [own, records] = choiceOf({ multiple }, values, picked)
  return [Array.isArray(held) ? held : own, records]
}

/** A call without an answer. */
const unheard = () => new Promise(() => {})
const names = ['setFormData', 'setRequired', 'setDisabled', ...Object.keys(onlineUtils())]
const muted = { ...Object.fromEntries(names.map((name) => [name, unheard])), ...knowledge }

const tells = (text = '') => text.includes('setShowOrHide')

async function run(conf: FormConf, record: Values, inWords = false): Promise<Record<string, boolean>> {
  // A form that is corrected runs it itself.
  const onLoad = (inWords && conf.funcs?.onLoad) || ''
  const fields = namedIn(conf.fields)
  const filled = new Map([...fields].filter(([name, field]) => isFilled(field, record[name])))
  const hooks = [...filled].flatMap(([name, { on }]) =>
    [on?.change, on?.blur].flatMap((text) => (text && tells(text) ? { name, text } : [])),
  )
  if (!hooks.length && !tells(onLoad)) return {}
  const { rests, begin } = thingOf(JSON.stringify(scriptsOf(conf)))
  await known
  if (rests.value) return {}

  const values = { ...record }
  const data: Values = {}
  for (const [name, field] of fields) {
    const [value, picked = value] = await toldOf(field, record[name], inWords)
    if (value !== undefined) [values[name], data[name]] = [value, picked]
  }
  const shown: Record<string, boolean> = {}
  function setShowOrHide(name: string, show: unknown) {
    if (show || !filled.has(name)) shown[name] = !!show
    else delete shown[name]
  }
  const { openEvaluator } = await import('./evaluator')
  const tools = { ...muted, setShowOrHide }
  const engine = await openEvaluator({ shared: 'formData', tools, write: () => {}, begin })
  const play = (text: string, data?: Values) => {
    engine.tell(values)
    void engine.run(text, data)
  }
  if (tells(onLoad)) play(onLoad)
  for (const { name, text } of hooks) if (name in data) play(text, { data: data[name] })
  // Where nobody knows what a script was told, a formula that it can show stays in sight.
  const canShow = shownBy(hooks.flatMap(({ name, text }) => (name in data ? [] : text)))
  for (const [name, field] of fields) if (isFormula(field) && canShow(name)) shown[name] = true
  return shown
}

/** People wait no longer for it than that. */
const patience = 3000

/**
 * Which fields scripts have shown or hidden, by name, when somebody filled in what a record holds. A record doesn't tell, so
 * they run once more for it, and reach nothing. None of them takes anything out of sight that is filled in. Of a record that
 * is only read, the values are `inWords`.
 */
export const replay = (...asked: Parameters<typeof run>) =>
  Promise.race([
    run(...asked),
    new Promise<Record<string, boolean>>((resolve) => setTimeout(resolve, patience, {})),
  ]).catch((reason: unknown): Record<string, boolean> => {
    console.warn('Nobody knows what the writer of a record had in sight:', reason)
    return {}
  })
