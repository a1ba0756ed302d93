import { nextTick } from 'vue'
import { isEmpty, isRelation, isStored, listOf, sameId, sameNumber, type Values } from '../fields'
import type { Spot, Table, TableRow } from '../spots'
import { connectedTo, lastSum } from '../totals'
import { dependentsOf } from './dependents'
import { formulasOf } from './formulas'
import type { Layout } from './layout'
import { linksOf } from './links'
import type { Sight } from './sight'

/**
 * What a new value brings about, by who writes it. In any case scripts and the draft hear of it, formulas and sums are
 * worked out, and a field that now names another record loses the attributes of the earlier one and gets its own.
 */
const writers = {
  /**
   * Somebody, in whatever they can edit, and a linked record in its attributes. The field's script runs first and has the
   * last word, and columns of what was picked go into other fields.
   */
  person: { leads: true, emptiesDependents: true },
  /** A script by `setFormData`, in whatever it names. `onLoad` gives way to people and drafts. */
  script: { leads: false, emptiesDependents: true },
  /** A script in the record itself, or in a row. */
  record: { leads: false, emptiesDependents: false },
  /** It writes once its result is another one, and at the opening where nothing was stored. */
  formula: { leads: false, emptiesDependents: false },
  /** The same. */
  sum: { leads: false, emptiesDependents: true },
  /** What it depended on has changed, and empties it. Whatever depends on it in turn is seen to there. */
  dependence: { leads: false, emptiesDependents: false },
}

interface Listeners {
  /** A field or a table has changed. */
  hear(name: string): void
  /** Runs the script of a field before it changes. */
  runScript(spot: Spot, data: unknown): void
  /** Copies what was picked into other fields. */
  copy(spot: Spot, picked: unknown): void
}

/** Writes values into a form, and sees to what follows. A draft brings all of them, and nothing follows from that. */
export function writingOf(
  layout: Layout,
  sight: Sight,
  isDraft: boolean,
  { hear, runScript, copy }: Listeners,
) {
  const { values, spots, tables, tableAround } = layout
  const formulas = formulasOf(layout, sight.valueOf, (spot, result) => work('formula', spot, result))
  const { refresh, follow } = dependentsOf(layout, (spot, empty) => put('dependence', spot, empty))
  const links = linksOf(layout, (spot, value) => put('person', spot, value))

  /** How often scripts wrote a place. */
  const written = new Map<string, number>()
  function mark(key: string) {
    written.set(key, (written.get(key) ?? 0) + 1)
    if (sight.write(key)) turn(key)
  }
  /** What stands in a field after its script has seen the new value. */
  function afterScript(spot: Spot, value: unknown, picked: unknown) {
    const writes = written.get(spot.key)
    runScript(spot, picked ?? value)
    return written.get(spot.key) === writes ? value : spot.values[spot.name]
  }

  function put(by: keyof typeof writers, spot: Spot, wanted: unknown, picked?: unknown) {
    const { values, name, row } = spot
    const { leads, emptiesDependents } = writers[by]
    const before = values[name]
    const value = leads ? afterScript(spot, wanted, picked) : wanted
    values[name] = value
    const table = tableAround(spot)
    hear(table?.name ?? name)
    if (isRelation(spot.field)) void links.link(spot, { picked, isOther: !sameId(before, value) })
    formulas.after(table ? `${table.name}.${name}` : name, row)
    if (table?.field.summaryField?.includes(name)) connect(table)
    if (leads) copy(spot, picked)
    // Who takes the same option again has changed nothing.
    if (emptiesDependents && !sameId(before, value)) follow(spot)
    if (value === wanted || value !== before) return
    // The control shows what was typed. It only shows the old value again when it sees a change.
    values[name] = wanted
    void nextTick(() => (values[name] = before))
  }

  /** What was worked out last. An empty table makes 0. */
  const results = new WeakMap<Spot | Table, unknown>([...tables.values()].map((table) => [table, 0]))
  const isNew = !values.id
  let isOpening = isDraft || !isNew
  /** What was agreed on or rounded off by hand stays until something changes that the result is made of. */
  function work(by: 'formula' | 'sum', spot: Spot, result: unknown, maker: Spot | Table = spot) {
    const current = spot.values[spot.name]
    const isOther = results.get(maker) !== result
    results.set(maker, result)
    const isDue = isEmpty(current) || (isOther && !(isOpening && isStored(spot.field)))
    if (isDue && !sameNumber(current, result)) put(by, spot, result)
  }
  /** The sum below a table also stands in a field of the form. */
  function connect(table: Table) {
    const { field, name } = table
    const target = spots.get(connectedTo(field) ?? '')
    if (!target) return
    work('sum', target, lastSum(field, listOf(sight.valueOf(name)) as Values[]), table)
  }

  /** A field counts for something else, as it has come or gone. */
  function turn(name: string) {
    const table = tables.get(name)
    if (!table) return formulas.after(name)
    formulas.afterRows(name)
    connect(table)
  }

  /** Where a form or a row begins, its values stay, and what belongs to them is looked up. */
  function begin(spot: Spot, isNew: boolean) {
    refresh(spot)
    if (isRelation(spot.field) && !isEmpty(spot.values[spot.name])) void links.link(spot)
    // Whoever corrects an old record is somewhere else by now.
    if (isNew) void links.findPlace(spot)
  }

  return {
    put,
    mark,
    turn,
    refresh,
    tell: hear,
    complete: links.complete,
    incomplete: links.incomplete,
    open() {
      for (const spot of spots.values()) begin(spot, isNew)
      for (const table of tables.values()) {
        for (const row of table.rows) for (const spot of row.spots.values()) begin(spot, isNew)
        if (table.rows.length) connect(table)
      }
      formulas.all()
      isOpening = false
    },
    /** Rows have come or gone. */
    afterRows(table: Table, added: readonly TableRow[]) {
      hear(table.name)
      formulas.afterRows(table.name)
      connect(table)
      for (const row of added) for (const spot of row.spots.values()) begin(spot, true)
    },
  }
}

export type Writing = ReturnType<typeof writingOf>
