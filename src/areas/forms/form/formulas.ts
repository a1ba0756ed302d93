import { fullName, isFormula, listOf, type Values } from '../fields'
import { calculate } from '../formula'
import type { Spot, TableRow } from '../spots'
import type { Layout } from './layout'

/** Formulas that name each other in circles come to rest once a change has gone around so often. */
const rounds = 30

/** Works formulas out when something changes that they name: "field" or "table.column". */
export function formulasOf(
  { all, tables, spotsOf }: Layout,
  valueOf: (name: string) => unknown,
  take: (spot: Spot, result: number | '') => void,
) {
  const formulas = all.filter(isFormula).map((field) => ({
    field,
    names: (field.expression ?? []).flatMap((token) => (typeof token === 'string' ? [] : token.__vModel__)),
  }))
  /** What is being worked out, and how often a circle led back to it. */
  const running = new Set<(typeof formulas)[number]>()
  let circles = 0

  const kinds = new Map(all.map((field) => [fullName(field).replace('-', '.'), field.__config__.qvKey]))

  /** Within a row, a column of its table is the row's own; elsewhere it is that of all rows. */
  function read(name: string, row?: TableRow) {
    const [owner = '', column] = name.split('.')
    const kind = kinds.get(name)
    if (!column) return { kind, values: [valueOf(owner)] }
    const table = tables.get(owner)
    if (!table) console.warn('计算公式出错, 可能包含无效的组件值')
    const rows = row && table?.rows.includes(row) ? [row.values] : (listOf(valueOf(owner)) as Values[])
    return { kind, values: rows.map((one) => one[column]) }
  }

  function work(formula: (typeof formulas)[number], row?: TableRow) {
    const isFirst = !running.size
    const isAgain = running.has(formula)
    if (isAgain && ++circles > rounds) return
    running.add(formula)
    for (const spot of spotsOf(formula.field)) {
      if (row && spot.row && spot.row !== row) continue
      take(spot, calculate(spot.field, (name) => read(name, spot.row)) ?? '')
    }
    if (!isAgain) running.delete(formula)
    if (isFirst) circles = 0
  }

  return {
    all: () => formulas.forEach((formula) => work(formula)),
    /** A value has changed. */
    after: (name: string, row?: TableRow) => {
      for (const formula of formulas) if (formula.names.includes(name)) work(formula, row)
    },
    /** Rows have come or gone. Those of the table itself have to be worked out in new ones, whatever they name. */
    afterRows: (table: string) => {
      for (const formula of formulas) {
        const isOwn = formula.field.__config__.parentVModel === table
        if (isOwn || formula.names.some((name) => name.startsWith(`${table}.`))) work(formula)
      }
    },
  }
}
