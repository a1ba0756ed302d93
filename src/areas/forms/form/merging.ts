import { kindOf } from '@/components/Qv/kinds'
import { laidOver, origins } from '@/functions/lists'
import { unsigned } from '@/functions/values'
import type { FormField } from '@/utils/api/formConf'
import {
  followed,
  isAttribute,
  isEmpty,
  isFormula,
  isList,
  isSystem,
  listOf,
  sameId,
  sameNumber,
  type Values,
} from '../fields'

/*
 * Two people have changed the same record. Here `own` is what one of them still has on their phone, `was` what stood in the
 * record when they began, and `is` what a colleague has made of that.
 */

/** The column of a table that has this name. All else in a value is part of its field. */
const partOf = (field: FormField, name: string) =>
  field.__config__.children?.find(({ __vModel__ }) => __vModel__ === name) ?? field

/**
 * A server may give a number for its text, other decimals, columns in an order of its own, and an id to each row. What a row
 * works out, looks up or hears from the server follows from the rest.
 */
export function isAlike(field: FormField, one: unknown, other: unknown): boolean {
  if (isEmpty(one) || isEmpty(other)) return isEmpty(one) && isEmpty(other)
  if (typeof one !== typeof other || kindOf(field).holds === 'number') return sameNumber(one, other)
  if (typeof one !== 'object') return unsigned(one) === unsigned(other)
  const [values, others] = [one, other] as Values[]
  return Object.keys({ ...values, ...others }).every((name) => {
    const part = partOf(field, name)
    const follows = name === 'id' || isFormula(part) || isAttribute(part) || isSystem(part)
    return follows || isAlike(part, values![name], others![name])
  })
}

const isText = (field: FormField) => kindOf(field).holds === 'text'

/** What went out without a reply has arrived, if something of it stands there that didn't before. */
export function hasArrived(field: FormField, sent: unknown, was: unknown, is: unknown) {
  const holds = (value: unknown, part: unknown) =>
    listOf(value).some(
      (one) => isAlike(field, one, part) || (isText(field) && String(one).startsWith(String(part))),
    )
  return isAlike(field, sent, is) || listOf(sent).some((part) => holds(is, part) && !holds(was, part))
}

/** What both have changed, in a field or in a cell of a table; without a column, the row was taken out here. */
export interface Clash {
  name: string
  column?: string
  /** What the colleague has written. */
  value?: unknown
  /** The row in the record, for people: from 1 on. Of one that is gone, where it was. */
  row?: number
  /** The same row as both have left it. */
  both?: Values
}

/** A row that was changed here, though a colleague has taken it out or, by all appearances, entered it anew. */
export interface ReturnedRow {
  name: string
  both: Values
  isGone: boolean
}

/** What people have to hear of. */
export interface Told {
  clashes: Clash[]
  returned: ReturnedRow[]
}

/**
 * Both have written on from what stood there: the colleague's words come first. None, if one has changed that, as "无" into
 * "无异常": whoever adds something begins a sentence or a clause.
 */
function textOfBoth(...texts: readonly unknown[]) {
  const [own = '', was = '', is = ''] = texts.map((text) => String(text ?? ''))
  if (!own.startsWith(was) || !is.startsWith(was)) return undefined
  const rest = own.slice(was.length)
  const added = rest.replace(/^[\n。！？；，!?;]\s*/, '')
  // A paragraph of the editor ends with its tag.
  const isWhole = added !== rest || /(^|[\n。！？；，!?;>])$/.test(was)
  return isWhole ? `${is}\n${added}` : undefined
}

const keyOf = (one: unknown) => (one as { fileId?: string } | null)?.fileId ?? JSON.stringify(one)

/** These fields of a record, or columns of a row, with the changes of both. Where one has to give way, it is the colleague. */
export function valuesOfBoth(
  fields: readonly FormField[],
  [own = {}, was = {}, is = {}]: readonly Values[],
  told: Told,
): Values {
  function valueOf(field: FormField, name: string) {
    const values = [own, was, is].map((record) => record[name])
    const [mine, before, theirs] = values
    if (field.__config__.qvKey === 'table') return rowsOfBoth(field, values, told)
    if (isAttribute(field)) {
      // It goes with the linked record that it belongs to, also where another one has the same.
      const [link, linkBefore, linkNow] = [own, was, is].map((record) => record[followed(field)])
      if (!sameId(link, linkNow)) return sameId(link, linkBefore) ? theirs : mine
      return isAlike(field, before, theirs) ? mine : theirs
    }
    if (isAlike(field, mine, before) || isAlike(field, mine, theirs)) return theirs
    if (isAlike(field, before, theirs)) return mine
    if (isList(field)) return laidOver(listOf(mine), listOf(before), listOf(theirs), keyOf)
    const text = isText(field) ? textOfBoth(...values) : undefined
    if (text === undefined) told.clashes.push({ name, value: theirs })
    return text ?? mine
  }
  return Object.fromEntries(fields.map((field) => [field.__vModel__, valueOf(field, field.__vModel__ ?? '')]))
}

/** Most of what stood in the one row stands in the other. */
function isSimilar(table: FormField, row: Values, old: Values) {
  const filled = Object.keys(old).filter((name) => name !== 'id' && !isEmpty(old[name]))
  const lasting = filled.filter((name) => isAlike(partOf(table, name), row[name], old[name]))
  return lasting.length * 2 >= filled.length
}

const hasId = (row: Values, old: Values) => !!old.id && row.id === old.id

/**
 * Which row of those that `were` there each of these is: by its id. Where a server has numbered it anew, or none has yet, it is
 * the one with the same words, or with most of them. What stands below all that have kept their ids is new.
 */
function originsOf(table: FormField, rows: readonly Values[], were: readonly Values[]) {
  const ids = new Set(were.map(({ id }) => id))
  const last = rows.filter(({ id }) => id && ids.has(id)).at(-1)
  const above = new Set(last ? rows.slice(0, rows.indexOf(last)) : rows)
  const byWords = (isKin: typeof isSimilar) => (row: Values, old: Values) =>
    (old.id ? !!row.id && above.has(row) : true) && isKin(table, row, old)
  return origins(rows, were, hasId, byWords(isAlike), byWords(isSimilar))
}

/** The rows of both, without what they work out; those that the colleague has added come last. */
function rowsOfBoth(table: FormField, values: readonly unknown[], told: Told) {
  const { __vModel__: name = '', __config__: config } = table
  const isGiven = ([column]: [string, unknown]) => !isFormula(partOf(table, column))
  const given = (row: Values): Values => Object.fromEntries(Object.entries(row).filter(isGiven))
  const [own = [], were = [], are = []] = values.map((rows) => (listOf(rows) as Values[]).map(given))
  const [here, there] = [originsOf(table, own, were), originsOf(table, are, were)]
  const columns = (config.children ?? []).filter((column) => !isFormula(column))
  const rows: Values[] = []

  own.forEach((row, at) => {
    const was = were[here[at] ?? -1]
    if (!was) return void rows.push(row)
    const index = there.indexOf(here[at])
    const is = are[index]
    const isChanged = !isAlike(table, row, was)
    if (is) {
      const cells: Told = { clashes: [], returned: [] }
      const both = { ...is, ...valuesOfBoth(columns, [row, was, is], cells) }
      rows.push(both)
      for (const { name: column, value } of cells.clashes)
        told.clashes.push({ name, column, value, row: index + 1, both })
      if (isChanged && !hasId(is, was) && !isAlike(table, is, was))
        told.returned.push({ name, both, isGone: false })
    } else if (isChanged) {
      // What a colleague has taken out is a new row then. It doesn't stand last, so that others know it again.
      const both = { ...row, id: undefined }
      rows.splice(-1, 0, both)
      told.returned.push({ name, both, isGone: true })
    }
  })
  are.forEach((row, at) => {
    const origin = there[at]
    if (origin === undefined) rows.push(row)
    else if (!here.includes(origin) && !isAlike(table, row, were[origin]))
      told.clashes.push({ name, row: origin + 1 })
  })
  return rows
}

/**
 * What this phone knows of a record, or of a row, once something that was `sent` without a reply has arrived: all of that has,
 * but for what is still as it `was`. Whoever has written over it since has seen it.
 */
export function knownOf(
  fields: readonly FormField[],
  [sent = {}, was = {}, is = {}]: readonly Values[],
): Values {
  function valueOf(field: FormField, name: string) {
    const values = [sent, was, is].map((record) => record[name])
    const [went, before, now] = values
    if (isAlike(field, before, now)) return before
    if (field.__config__.qvKey === 'table') return rowsKnown(field, values)
    if (!isList(field)) return went
    // Each of them has arrived or hasn't: what was added stands there then, and what was taken out doesn't.
    const keys = values.map((list) => new Set(listOf(list).map(keyOf)))
    const all = new Map([...listOf(before), ...listOf(went)].map((one) => [keyOf(one), one]))
    return [...all].flatMap(([key, one]) => (keys.filter((some) => some.has(key)).length > 1 ? [one] : []))
  }
  const known = fields.map((field) => [field.__vModel__, valueOf(field, field.__vModel__ ?? '')])
  return { ...was, ...Object.fromEntries(known) }
}

function rowsKnown(table: FormField, values: readonly unknown[]) {
  const [sent = [], were = [], are = []] = values.map((rows) => listOf(rows) as Values[])
  const [out, there] = [originsOf(table, sent, were), originsOf(table, are, were)]
  const added = sent.filter((_row, at) => out[at] === undefined)
  const news = are.filter((_row, at) => there[at] === undefined)
  const arrived = new Set(originsOf(table, news, added).map((at) => added[at ?? -1]))
  const known = sent.flatMap((row, at) => {
    const was = were[out[at] ?? -1]
    if (!was) return arrived.has(row) ? row : []
    const is = are[there.indexOf(out[at])]
    return is ? knownOf(table.__config__.children ?? [], [row, was, is]) : row
  })
  // These were taken out here, and still stand there.
  const back = were.filter((_row, at) => !out.includes(at) && there.includes(at))
  return [...known, ...back]
}
