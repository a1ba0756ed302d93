import { followed, isAttribute, isEmpty, isFormula, isRelation, sameId, type Values } from '../fields'
import { cellOf, madeOf, type Spot, type Table, type TableRow } from '../spots'
import type { Layout, Ruled } from './layout'
import type { Sight } from './sight'
import type { Writing } from './writing'

/** Links are written first: another record empties the attributes that may be written beside it. */
const linksFirst = (spots: readonly Spot[]) =>
  [...spots].sort((one, other) => Number(isRelation(other.field)) - Number(isRelation(one.field)))

interface Around {
  /** What its writer had in sight of a stored record. */
  seen?: Record<string, boolean>
  /** What they had made of the settings when somebody left the form. */
  earlier?: Ruled
  /** What scripts have made of the settings. */
  ruled: Ruled & { before: Values }
  sight: Sight
  /** What people have typed in, by the keys of its places and tables. */
  typed: ReadonlySet<string>
  setRows(table: Table, rows: readonly TableRow[]): void
}

/** What the scripts of a design can do with its form. */
export function toolsOf(
  { values, spots, tables, newRow, completed, settingsOf }: Layout,
  { put, mark, turn, refresh, tell }: Writing,
  { seen, earlier, ruled, sight, typed, setRows }: Around,
) {
  let givesWay = false
  const isTaken = (key: string) => givesWay && typed.has(key)

  /**
   * A row holds what a script has written, with the attributes of the same record and what is worked out. Of a row that
   * it was given, it has written what differs.
   */
  function rewrite({ values, spots }: TableRow, source: Values) {
    const cells = [...spots.values()].filter(({ field }) => field.__vModel__)
    for (const name of Object.keys({ ...values, ...source })) {
      if (cells.some((cell) => cell.name === name)) continue
      if (name in source) values[name] = source[name]
      else delete values[name]
    }
    const written = cells.filter(({ key, field, name }) => {
      if (isTaken(key)) return false
      const isOther = JSON.stringify(values[name]) !== JSON.stringify(source[name])
      if (name in source) return isOther || (isAttribute(field) && !madeOf.has(source))
      const owner = followed(field)
      return isOther && !isFormula(field) && !(isAttribute(field) && sameId(values[owner], source[owner]))
    })
    for (const cell of linksFirst(written)) {
      mark(cell.key)
      put('record', cell, source[cell.name])
    }
    if (written.length) for (const spot of spots.values()) refresh(spot)
  }
  /** A script has written the rows of a table. Those that it was given go on, others take the places that are left. */
  function writeRows(table: Table, list: unknown) {
    const copies = Array.isArray(list) ? (list as Values[]) : []
    const left = new Map(table.rows.map((row) => [row.values, row]))
    const take = (values: Values | undefined) => {
      const row = values && left.get(values)
      if (row) left.delete(row.values)
      return row
    }
    const known = copies.map((copy) => take(madeOf.get(copy)))
    if (left.size || known.includes(undefined)) {
      // Where people have filled in rows, they decide which there are.
      if (isTaken(table.name)) return
      mark(table.name)
    }
    const rows = copies.map((copy, at) => {
      const source = madeOf.has(copy) ? copy : completed(table, copy)
      const old = known[at] ?? take(table.rows[at]?.values)
      if (old) rewrite(old, source)
      const row = old ?? newRow(table, source)
      // The script may go on with one that it has made.
      if (!old && source !== copy) madeOf.set(row.values, copy)
      return row
    })
    setRows(table, rows)
  }

  function setField(name: string, value: unknown) {
    const [table, spot] = [tables.get(name), spots.get(name)]
    if (table) return writeRows(table, value)
    if (!spot) {
      values[name] = value
      return tell(name)
    }
    if (isTaken(name)) return
    mark(name)
    const current = spot.values[name]
    if (isEmpty(value) ? !isEmpty(current) : value !== current) put('script', spot, value)
  }

  const setters = {
    setShowOrHide(name: string, show: unknown) {
      const field = settingsOf(name)
      if (!field) return
      if (show && !givesWay) sight.show(name)
      field.__config__.noShow = !show
      if (name in ruled.before) turn(name)
    },
    setRequired(name: string, required: unknown) {
      const field = settingsOf(name)
      if (field) field.__config__.required = !!required
    },
    setDisabled(name: string, disabled: unknown) {
      const field = settingsOf(name)
      if (field) field.disabled = !!disabled
      const table = tables.get(name)
      for (const { spots } of table?.rows ?? [])
        for (const [column, cell] of spots) cell.field.disabled = !!disabled || column.disabled
    },
  }
  /** What `onLoad` doesn't change. */
  const settled: Ruled = { ...earlier, setShowOrHide: { ...seen, ...earlier?.setShowOrHide } }
  const setter = (tool: keyof typeof setters) => (name: string, on: unknown) => {
    if (givesWay && settled[tool]?.[name] !== undefined) return
    ruled[tool] = { ...ruled[tool], [name]: !!on }
    setters[tool](name, on)
  }
  for (const tool of ['setShowOrHide', 'setRequired', 'setDisabled'] as const)
    for (const [name, on] of Object.entries(earlier?.[tool] ?? {})) setter(tool)(name, on)
  ruled.before = { ...earlier?.before }

  return {
    setShowOrHide: setter('setShowOrHide'),
    setRequired: setter('setRequired'),
    setDisabled: setter('setDisabled'),
    /** Writes "field", "table.column" in the row that was used last, or "table[3].column". */
    setFormData(path: string, value: unknown) {
      const [, name = '', index, column] = /^([^.[\]]+)(?:\[(\d+)\])?\.(.+)$/.exec(path) ?? []
      if (!column) return path ? setField(path, value) : undefined
      const table = tables.get(name)
      const row = index ? table?.rows[Number(index)] : (table?.active ?? table?.rows[0])
      const spot = row && cellOf(row, column)
      if (!spot || isTaken(spot.key)) return
      mark(spot.key)
      put('record', spot, value)
    },
    /** A script wrote into the record itself: the fields show it, and what depends on them stays. */
    write(changes: Values) {
      for (const spot of linksFirst(Object.keys(changes).flatMap((name) => spots.get(name) ?? []))) {
        if (isTaken(spot.key)) continue
        mark(spot.key)
        put('record', spot, changes[spot.name])
      }
      for (const [name, value] of Object.entries(changes)) {
        const table = tables.get(name)
        if (table) writeRows(table, value)
        else if (!spots.has(name)) values[name] = value
      }
    },
    /** What a script does meanwhile gives way to what people have typed, and what a draft has brought back. */
    givingWay<T>(act: () => T): T {
      const before = givesWay
      givesWay = true
      try {
        return act()
      } finally {
        givesWay = before
      }
    },
  }
}
