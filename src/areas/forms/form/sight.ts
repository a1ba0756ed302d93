import { cloneJSON } from '@/functions/values'
import type { FormConf, FormField } from '@/utils/api/formConf'
import { isSystem, namedIn, onPhone, type Values } from '../fields'
import { resultsIn } from '../totals'
import { formulasOf } from './formulas'
import { layOut, type FormStart, type Layout, type Ruled } from './layout'

/** What a form holds that nobody has touched yet. */
function firstValues(conf: FormConf, me: FormStart['me']): Values {
  const layout = layOut(conf, { me })
  const { values } = layout
  const formulas = formulasOf(
    layout,
    (name) => values[name],
    (spot, result) => {
      spot.values[spot.name] = result
      formulas.after(spot.name)
    },
  )
  formulas.all()
  return values
}

/** What the phone shows of a form, also in closed panes. */
const shownIn = (fields: readonly FormField[]): FormField[] =>
  fields.filter(onPhone).flatMap((field) => [field, ...shownIn(field.__config__.children ?? [])])

/**
 * What a field counts for that a person has filled in and then done without. The design hides it; a choice made a script
 * show it, and another choice made the script hide it again. Its text stays in the form, as the field may come back. But
 * formulas, sums and the saved record ask `valueOf`, and get what the field held before the person had seen it. That is
 * noted in `ruled.before`: by `show` when the script shows it, or by `look` when the person does anything while it shows.
 */
export function sightOf(
  conf: FormConf,
  { me }: FormStart,
  { fields, values, settingsOf }: Layout,
  ruled: Required<Pick<Ruled, 'before'>>,
) {
  const named = namedIn(conf.fields)
  const results = resultsIn(named)
  const hidden = new Set(
    [...named].flatMap(([name, field]) =>
      // Those of the system and places fill themselves in.
      field.__config__.noShow && !isSystem(field) && !field.autoLocation ? name : [],
    ),
  )
  const isGone = (name: string) => name in ruled.before && !!settingsOf(name)?.__config__.noShow
  function note(name: string, valuesBefore: () => Values) {
    if (!(name in ruled.before)) ruled.before[name] = cloneJSON(valuesBefore()[name] ?? null)
  }
  let first: Values | undefined
  const firsts = () => (first ??= firstValues(conf, me))

  return {
    /** What a field or a table counts for. */
    valueOf(name: string) {
      const held = values[name]
      return isGone(name) ? (ruled.before[name] ?? (Array.isArray(held) ? [] : '')) : held
    },
    /** Somebody does something, and has seen what is on the screen. */
    look() {
      for (const { __vModel__: name = '', __config__: config } of shownIn(fields))
        if (hidden.has(name) && !config.isSubTable) note(name, firsts)
    },
    /** A script shows a field since somebody has done something. */
    show(name: string) {
      if (hidden.has(name) && settingsOf(name)?.__config__.noShow && !results.has(name))
        note(name, () => values)
    },
    /** What a script writes counts, whether anybody sees it or not. Tells whether the field didn't count until now. */
    write(name: string) {
      const wasGone = isGone(name)
      delete ruled.before[name]
      return wasGone
    },
  }
}

export type Sight = ReturnType<typeof sightOf>
