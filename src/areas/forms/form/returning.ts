import { kindOf } from '@/components/Qv/kinds'
import { laidOver, origins } from '@/functions/lists'
import { unsigned } from '@/functions/values'
import type { FormField } from '@/utils/api/formConf'
import { isAttribute, isEmpty, isFormula, isList, isSystem, withinOf, type Values } from '../fields'
import { connectedTo } from '../totals'
import { madeOf, type Spot, type Table } from '../spots'
import type { FormLeft, Layout, Ruled } from './layout'

/*
 * Somebody returns to a stored record that they were changing, and a colleague may have changed it, too: after a restart of
 * the app, or as it is about to be saved.
 */

/** A server may give a number for its text, columns in an order of its own, and an id to each row. */
function isAlike(one: unknown, other: unknown): boolean {
  if (isEmpty(one) || isEmpty(other)) return isEmpty(one) && isEmpty(other)
  if (typeof one !== typeof other) return Number(one) === Number(other)
  if (typeof one !== 'object') return unsigned(one) === unsigned(other)
  const [values, others] = [one, other] as Values[]
  const names = Object.keys({ ...values, ...others }).filter((name) => name !== 'id')
  return names.every((name) => isAlike(values![name], others![name]))
}

/** The fields that colleagues have changed in a record since `before`. What stands there as in `own` was written here. */
export const changedSince = (
  fields: readonly FormField[],
  before: Values,
  now: Values,
  ...own: readonly (Values | undefined)[]
) =>
  withinOf(fields).filter((field) => {
    const { __vModel__: name = '', __config__: config } = field
    if (!name || config.isSubTable || isSystem(field)) return false
    return ![before, ...own].some((one) => one && isAlike(one[name], now[name]))
  })

const keyOf = (one: unknown) => (one as { fileId?: string } | null)?.fileId ?? JSON.stringify(one)

const listIn = <T = unknown>(value: unknown) => (Array.isArray(value) ? (value as T[]) : [])

/** Both have written on from what stood there `before`: the colleague's words come first. None, if one has changed that. */
function textOfBoth(own: unknown, now: unknown, before: readonly unknown[]) {
  const [mine = '', theirs = '', ...starts] = [own, now, ...before].map((text) => String(text ?? ''))
  const start = starts.find((text) => mine.startsWith(text) && theirs.startsWith(text))
  if (start === undefined) return undefined
  return [theirs, mine.slice(start.length).trimStart()].filter(Boolean).join('\n')
}

/** What both have made of a field, or of a cell. None, if one of them has to give way. What was `sent` may have arrived. */
function valueOfBoth(field: FormField, [own, before, now, sent = before]: readonly unknown[]) {
  if (isList(field) && Array.isArray(own)) return laidOver(own, listIn(before), listIn(now), keyOf)
  return kindOf(field).holds === 'text' ? textOfBoth(own, now, [sent, before]) : undefined
}

/** What both have changed, in a field or in a cell of a table; without a column, the row was taken out here. */
export interface Clash {
  name: string
  column?: string
  /** What the colleague has written. */
  value?: unknown
  /** The row there, for people: from 1 on. Of one that is gone, where it was. */
  row?: number
}

/** Which row of `before` each row of `now` was: by its id, its words, or else its place, where no row has come or gone. */
function originsOf(before: readonly Values[], now: readonly Values[]) {
  const sure = origins(now, before, (row, old) => (row.id ? old.id === row.id : isAlike(old, row)))
  const isInPlace = before.length === now.length
  return sure.map((origin, at) => origin ?? (isInPlace && !sure.includes(at) ? at : undefined))
}

/** The rows of both. `made` tells of which row of `before` each own one was made. */
function rowsOfBoth(
  { __vModel__: name = '', __config__: { children = [] } }: FormField,
  [own, before, now, sent]: readonly Values[][],
  made: readonly (number | null)[],
) {
  // What a row works out follows from the rest.
  const results = children.filter(isFormula).map((column) => column.__vModel__)
  const bare = (rows: readonly Values[] = []) =>
    rows.map((row) => Object.fromEntries(Object.entries(row).filter(([column]) => !results.includes(column))))
  const [mine, was, is] = [bare(own), bare(before), bare(now)]
  const places = originsOf(was, is)
  const clashes: Clash[] = []
  const from: (number | undefined)[] = []
  const rows: Values[] = []
  const put = (row: Values, place?: number) => (rows.push(row), from.push(place))

  is.forEach((row, at) => {
    const origin = places[at]
    const old = origin === undefined ? undefined : was[origin]
    if (!old) return void put(row, at)
    const here = mine[made.indexOf(origin!)]
    if (!here) return void (isAlike(old, row) || clashes.push({ name, row: origin! + 1 }))
    const both = { ...row }
    const rowSent = sent?.[mine.indexOf(here)]
    for (const [column, own] of Object.entries(here)) {
      const [was, is] = [old[column], row[column]]
      if (isAlike(own, was) || isAlike(own, is)) continue
      both[column] = own
      if (isAlike(was, is)) continue
      const field = children.find(({ __vModel__ }) => __vModel__ === column)
      const value = field && valueOfBoth(field, [own, was, is, rowSent?.[column]])
      if (value === undefined) clashes.push({ name, column, value: is, row: at + 1 })
      else both[column] = value
    }
    put(both, at)
  })
  // One's own new row may have arrived without a reply.
  const theirs = is.filter((_row, at) => places[at] === undefined)
  mine.forEach((row, at) => {
    const origin = made[at]
    if (origin === null || origin === undefined) {
      const same = theirs.findIndex((one) => isAlike(one, row))
      if (same < 0) put(row)
      else theirs.splice(same, 1)
      // What a colleague has taken out stays away, unless it was changed here.
    } else if (!places.includes(origin) && !isAlike(was[origin], row)) put(row)
  })
  return { rows, from, clashes }
}

/** What a colleague has filled in is in sight and counts, though somebody here had done without that field. */
function ruledBeside(theirs: readonly FormField[], { setShowOrHide, before, ...others }: Ruled = {}): Ruled {
  const names = new Set(theirs.map(({ __vModel__ }) => __vModel__))
  const own = <T>(part: Record<string, T> = {}) =>
    Object.fromEntries(Object.entries(part).filter(([name]) => !names.has(name)))
  return { ...others, setShowOrHide: own(setShowOrHide), before: own(before) }
}

/**
 * What is to be written into the record as it is `now`. What the form works out isn't in there where colleagues have
 * changed it, too: it follows from what both have written.
 */
export function changesFor(fields: readonly FormField[], draft: FormLeft, now: Values) {
  const { form, before = now, rows: made = {}, sent, ruled = {} } = draft
  const all = withinOf(fields)
  const sums = all.map(connectedTo)
  const theirs = changedSince(fields, before, now, form, sent)
  const mine = { ...form }
  const clashes: Clash[] = []
  /** Where the rows that are written come from, by the name of their table. */
  const from: Record<string, readonly (number | undefined)[]> = {}
  for (const field of new Set([...all.filter(isFormula), ...theirs])) {
    const { __vModel__: name = '', __config__: config } = field
    if (config.isSubTable || !(name in mine)) continue
    const values = [mine, before, now, sent].map((record) => record?.[name])
    const isGone = ruled.setShowOrHide?.[name] === false && name in (ruled.before ?? {})
    if (isGone || isFormula(field) || isAttribute(field) || sums.includes(name)) delete mine[name]
    else if (config.qvKey === 'table') {
      const both = rowsOfBoth(field, values.map(listIn<Values>), made[name] ?? [])
      mine[name] = both.rows
      from[name] = both.from
      clashes.push(...both.clashes)
    } else {
      const both = valueOfBoth(field, values)
      if (both === undefined) clashes.push({ name, value: now[name] })
      else mine[name] = both
    }
  }
  /** What stood on the screen. */
  const seen = { ...before, ...form }
  return { mine, theirs, clashes, from, seen, ruled: ruledBeside(theirs, ruled) }
}

/** Has all this written into the form that shows the record as it is now. Its rows go on knowing where they come from. */
export function bringOver(
  { mine, from }: ReturnType<typeof changesFor>,
  tables: Layout['tables'],
  write: (mine: Values) => void,
) {
  const places = Object.entries(from)
  for (const [name, origins] of places) {
    const stored = tables.get(name)?.rows ?? []
    listIn<Values>(mine[name]).forEach((row, place) => {
      const origin = stored[origins[place] ?? -1]
      if (origin) madeOf.set(row, origin.values)
    })
  }
  write(mine)
  for (const [name, origins] of places)
    tables.get(name)?.rows.forEach((row, place) => (row.origin = origins[place]))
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
