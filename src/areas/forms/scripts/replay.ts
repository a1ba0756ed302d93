import { known, thingOf } from '@/platform/resting'
import type { FormConf, FormField } from '@/utils/api/formConf'
import { holdsValue, listOf, namedIn, scriptsOf, withinOf, type Values } from '../fields'
import { isFilled } from '../filled'
import { resultsIn } from '../totals'
import { knowledge, onlineUtils } from './onlineUtils'
import { toldOf } from './told'

/** Whether fields are in sight, by their names. Those that aren't named are as the design has them. */
type Seen = Record<string, boolean>

/** A script that has run for the writer of a record, and the field that it belongs to; `onLoad` has none. */
interface Script {
  text: string
  field?: FormField
}

const showsAny = (text: string) => text.includes('setShowOrHide')
const writesOnly = /\bset(?:FormData|Required|Disabled)\s*\(\s*(['"`]).*?\1/g

/** Tells which fields these scripts can show: those named where they do so, and not only to write to them. */
function shownBy(...scripts: readonly string[]) {
  const texts = scripts.filter(showsAny).map((text) => text.replace(writesOnly, ''))
  return (name: string) =>
    texts.some((text) => [`'${name}'`, `"${name}"`, `\`${name}\``].some((quoted) => text.includes(quoted)))
}

/** Nobody has touched the field, nor any cell of the column. Its scripts have never run. */
function isUntouched(field: FormField, record: Values) {
  const { __vModel__: name = '', __config__: config } = field
  const rows = config.isSubTable ? (listOf(record[config.parentVModel ?? '']) as Values[]) : [record]
  return holdsValue(field) && rows.every((row) => isFilled(field, row[name]) === false)
}

const names = ['setFormData', 'setRequired', 'setDisabled', ...Object.keys(onlineUtils())]
const muted = { ...Object.fromEntries(names.map((name) => [name, () => {}])), ...knowledge }

/**
 * Runs scripts once more, and lets them reach nothing. Of each comes what it has `shown`, or hidden, and whether that `isAll`:
 * it may have shown more once a server had answered. Nothing comes of one that was told more than the record holds.
 */
async function runAgain(conf: FormConf, record: Values, inWords: boolean, scripts: readonly Script[]) {
  if (!scripts.length) return []
  const values = { ...record }
  const given = new Map<FormField | undefined, Values>([[undefined, {}]])
  const recall = async ([name, field]: [string, FormField]) => {
    const told = await toldOf(field, record[name], inWords)
    if (!told) return
    values[name] = told.value
    if (isFilled(field, record[name])) given.set(field, { data: told.data })
  }
  await Promise.all([...namedIn(conf.fields)].map(recall))
  if (!scripts.some(({ field }) => given.has(field))) return []
  const { rests, begin } = thingOf(JSON.stringify(scriptsOf(conf)))
  const [{ openEvaluator }] = await Promise.all([import('./evaluator'), known])
  if (rests.value) return []

  let shown: Seen = {}
  let isAsking = false
  const tools = {
    ...muted,
    setShowOrHide: (name: string, show: unknown) => void (shown[name] = !!show),
    'onlineUtils.request'() {
      isAsking = true
      return new Promise(() => {})
    },
  }
  const engine = await openEvaluator({ shared: 'formData', tools, write: () => {}, begin })
  return scripts.map(({ text, field }) => {
    const data = given.get(field)
    if (!data) return undefined
    ;[shown, isAsking] = [{}, false]
    engine.tell(values)
    const hasFailed = engine.run(text, data) === undefined
    return { shown, isAll: !hasFailed && !isAsking }
  })
}

/** People wait no longer for it than that. */
const patience = 3000

/**
 * Which fields the writer of a record had in sight, for those who read it or correct it. The record doesn't tell, but:
 *
 * - What somebody has filled in was in sight.
 * - So was what scripts show as they run once more for what is filled in.
 * - What follows from the rest, a formula or a total, is there whether anybody saw it or not. Where nobody can know, it is in
 *   sight: a choice may have brought it up.
 *
 * Of a record that is only read, the values are `inWords`.
 */
export async function replay(conf: FormConf, record: Values, inWords = false): Promise<Seen> {
  if (!scriptsOf(conf).some(showsAny)) return {}
  const fields = namedIn(conf.fields)
  const results = resultsIn(fields)
  const filled = new Map(
    [...fields].filter(([name, field]) => !results.has(name) && isFilled(field, record[name])),
  )
  const hooks = withinOf(conf.fields).flatMap((field) =>
    Object.values(field.on ?? {}).map((text): Script => ({ text, field })),
  )
  // A form that is corrected runs `onLoad` itself.
  const scripts = [{ text: (inWords && conf.funcs?.onLoad) || '' }, ...hooks].filter(
    ({ text, field }) => showsAny(text) && !(field && isUntouched(field, record)),
  )

  const told = await Promise.race([
    runAgain(conf, record, inWords, scripts),
    new Promise<[]>((resolve) => setTimeout(resolve, patience, [])),
  ]).catch((reason: unknown) => {
    console.warn('Nobody knows what the writer of a record had in sight:', reason)
    return []
  })
  const seen: Seen = {}
  for (const [at, { text }] of scripts.entries()) {
    const { isAll = false, shown = {} } = told[at] ?? {}
    if (!isAll) for (const name of [...results].filter(shownBy(text))) seen[name] = true
    for (const [name, show] of Object.entries(shown)) if (show || !filled.has(name)) seen[name] = show
  }
  const canShow = shownBy(...scriptsOf(conf))
  for (const [name, { __config__ }] of filled) if (__config__.noShow && canShow(name)) seen[name] = true
  return seen
}
