import type { Component } from 'vue'
import type { FormField, Parameter } from '@/utils/api/formConf'

/** Where a field stands: in a form, in a row of a form's table, in a search, in a record that is read, in a list. */
export type Mode = 'form' | 'cell' | 'search' | 'detail' | 'list'

/** What a field sees of the record that it stands in. */
export interface Surroundings {
  /** The values by field name; in a search those that are searched for. */
  values: Readonly<Record<string, unknown>>
  /** Those of the table's row that the field stands in; otherwise the same. */
  row: Readonly<Record<string, unknown>>
  /** The record on screen, which a QR code can name. A new one has none. */
  record?: { modelId: string; id: string; type: 1 | 2 }
  /** The parameters of a data interface, filled from the form and the row. */
  parametersOf: (list?: readonly Parameter[]) => Parameter[]
}

/**
 * What the component of a kind gets beside its `modelValue`. It changes nothing but that: with
 * `update:modelValue(value, picked?)`, where `picked` is the record of a choice, or the records of several. Those that
 * run scripts at other moments emit `blur(value)` or `click(value)`.
 */
export interface KindProps {
  /** The settings as they hold now: options are there, limits are worked out, `disabled` counts the table's. */
  field: FormField
  mode: Mode
  around: Surroundings
}

type Load = () => Promise<{ default: Component }>

/**
 * Where the component of each mode comes from. Without one for `form` or `cell` the field's row stays empty, without one
 * for `search` it isn't searched, and `detail` and `list` show the value as text.
 */
export interface Kind extends Partial<Record<Mode, Load>> {
  /** It stands without a row of its own, such as a heading; not so in a search. */
  bare?: boolean
  /** Its row has no caption: it says itself what it is. */
  untitled?: boolean
  /** It has several controls, so a tap on its label means none of them. */
  group?: boolean
  /** How it is searched for, where nobody chooses one value: it is "typed", or a "list" of two ends or of levels. */
  searched?: 'typed' | 'list'
  /**
   * What a record keeps of it, where that isn't one thing that was chosen: "nothing", what the "system" writes, a "number"
   * (of a date its milliseconds), a "line", a "text" of several, or a "list" of things that each stand for themselves. What
   * two people add to a text or a list both stays.
   */
  holds?: 'nothing' | 'system' | 'number' | 'line' | 'text' | 'list'
  /** Once it is emptied, it holds an empty list, not '': always, or where it takes "several". */
  emptyList?: true | 'several'
  /** People choose among `options`, which the form loads. */
  hasOptions?: true
  /** It can have limits, and a formula for dates counts it in its unit. */
  isMoment?: true
}

const found = import.meta.glob<Record<string, Kind>>('./*/kind.ts', { eager: true, import: 'default' })
const kinds: Record<string, Kind | undefined> = Object.assign({}, ...Object.values(found))

export const kindNamed = (qvKey: string): Kind => kinds[qvKey] ?? {}
export const kindOf = ({ __config__: { qvKey } }: FormField) => kindNamed(qvKey)

const components = new Map<Load, Component>()

/**
 * Fetches what draws these kinds. Whoever shows a design waits for it: no field comes later than its neighbours, and no
 * phone fetches the kinds that others use.
 */
export async function loadKinds(names: readonly string[], ...modes: readonly Mode[]) {
  const loads = names.flatMap((name) => modes.flatMap((mode) => kinds[name]?.[mode] ?? []))
  const missing = [...new Set(loads)].filter((load) => !components.has(load))
  await Promise.all(missing.map(async (load) => components.set(load, (await load()).default)))
}

/** What draws a field; `loadKinds` has fetched it. */
export function componentOf(field: FormField, mode: Mode): Component | undefined {
  const load = kindOf(field)[mode]
  return load && components.get(load)
}
