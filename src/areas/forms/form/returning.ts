import type { FormField } from '@/utils/api/formConf'
import { isEmpty, isFormula, isStored, isSystem, listOf, namedIn, type Values } from '../fields'
import { connectedTo, resultsIn } from '../totals'
import { madeOf, type Spot, type Table } from '../spots'
import type { FormLeft, Layout, Ruled } from './layout'
import { hasArrived, isAlike, knownOf, valuesOfBoth, type Told } from './merging'

/*
 * Somebody returns to a stored record that they were changing, and a colleague may have changed it, too: after a restart of
 * the app, or as it is about to be saved.
 */

/** The record as this phone knew it last. */
function lastKnown(fields: readonly FormField[], before: Values, now: Values, sent: Values = before) {
  const named = namedIn(fields)
  const results = resultsIn(named)
  const isThere = [...named].some(
    ([name, field]) =>
      !results.has(name) &&
      !isAlike(field, sent[name], before[name]) &&
      hasArrived(field, sent[name], before[name], now[name]),
  )
  return isThere ? knownOf([...named.values()], [sent, before, now]) : before
}

/** The fields that colleagues have changed in a record since `before`. What was `sent` may have arrived. */
export function changedMeanwhile(fields: readonly FormField[], before: Values, now: Values, sent?: Values) {
  const known = lastKnown(fields, before, now, sent)
  return [...namedIn(fields)].flatMap(([name, field]) =>
    isSystem(field) || !isStored(field) || isAlike(field, known[name], now[name]) ? [] : field,
  )
}

/** What a colleague has filled in is in sight and counts, though somebody here had done without that field. */
function ruledBeside(theirs: readonly FormField[], { setShowOrHide, before, ...others }: Ruled = {}): Ruled {
  const names = new Set(theirs.map(({ __vModel__ }) => __vModel__))
  const own = <T>(part: Record<string, T> = {}) =>
    Object.fromEntries(Object.entries(part).filter(([name]) => !names.has(name)))
  return { ...others, setShowOrHide: own(setShowOrHide), before: own(before) }
}

/**
 * What is to be written into the record as it is `now`. What the form works out isn't merged: it follows from what both have
 * written. Only a total that was rounded off by hand stays, where no colleague has changed it or its table.
 */
export function changesFor(fields: readonly FormField[], draft: FormLeft, now: Values) {
  const { form, before = now, sent, ruled = {} } = draft
  const known = lastKnown(fields, before, now, sent)
  const all = namedIn(fields)
  // With a table, a colleague has changed its total.
  const theirs = changedMeanwhile(fields, known, now).flatMap((field) => {
    const total = all.get(connectedTo(field) ?? '')
    return total ? [field, total] : field
  })
  const totals = [...all.values()].map(connectedTo)
  const mine = { ...form }
  for (const [name, field] of all) {
    const isGone = ruled.setShowOrHide?.[name] === false && name in (ruled.before ?? {})
    if (isFormula(field) || (theirs.includes(field) && (isGone || totals.includes(name)))) delete mine[name]
  }
  /** What stood on the screen. */
  const onScreen = { ...before, ...form }
  const told: Told = { clashes: [], returned: [] }
  const changed = Object.keys(mine).flatMap((name) => all.get(name) ?? [])
  const both = valuesOfBoth(changed, [onScreen, known, now], told)
  return { mine: { ...mine, ...both }, theirs, ...told, onScreen, ruled: ruledBeside(theirs, ruled) }
}

/** The rows among these that stand in the form already are written into, and keep what they had worked out. */
export function knowRows(mine: Values, tables: Layout['tables']) {
  for (const [name, { rows }] of tables)
    for (const row of listOf(mine[name]) as Values[]) {
      const stored = rows.find(({ values }) => row.id && values.id === row.id)
      if (stored) madeOf.set(row, stored.values)
    }
}

/** The places and tables that a draft has filled; beside a stored record, only what it had changed there. */
export function broughtTo({ spots, tables }: Layout, mine?: Values): string[] {
  const isBrought = ({ name }: Spot | Table) => !mine || name in mine
  const lists = [...tables.values()].filter(isBrought)
  const cells = lists.flatMap(({ rows }) => rows.flatMap(({ spots }) => [...spots.values()]))
  const places = [...[...spots.values()].filter(isBrought), ...cells]
  return [
    ...places.flatMap(({ key, values, name }) => (isEmpty(values[name]) ? [] : key)),
    ...lists.flatMap(({ name, rows }) => (rows.length ? name : [])),
  ]
}
