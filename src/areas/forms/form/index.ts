import { nextTick } from 'vue'
import { cloneJSON } from '@/functions/values'
import type { Row } from '@/utils/api/forms'
import type { FormConf, FormField } from '@/utils/api/formConf'
import { isEmpty, isRelation, sameId, type Values } from '../fields'
import { cellOf, copyOf, type Spot, type Table, type TableRow } from '../spots'
import { connectedTo, totalsOf } from '../totals'
import { dependentsOf } from './dependents'
import { formulasOf } from './formulas'
import { layOut, type FormStart, type Ruled } from './layout'
import { linksOf } from './links'
import { rulesOf, type Matches } from './rules'

export type { FormStart }

/** What runs the scripts and patterns of a design. */
interface ScriptRunner {
  tell(changed: Values): void
  run(text: string, data: Values): void
  matches: Matches
}

/**
 * An open form: a design and a record go in; values, settings, options, rows, mistakes and the record to save come out.
 * It owns all that goes on between its fields, whether anybody sees them or not.
 */
export function openForm(conf: FormConf, start: FormStart = {}) {
  const layout = layOut(conf, start)
  const { fields, values, spots, tables, around, spotOf, tableAround, newRow, completed } = layout
  const formulas = formulasOf(layout, (spot, result) => put(spot, result))
  const { refresh, follow } = dependentsOf(layout, (spot, empty) => put(spot, empty))
  const { link, findPlace } = linksOf(layout, (spot, value) => change(spot, value))

  let scripts: ScriptRunner = { tell: () => {}, run: () => {}, matches: () => true }
  let isTouched = false
  const listeners = new Set<() => void>()
  /** Tells the scripts, and whoever keeps a draft. */
  function tell(name: string) {
    scripts.tell({ [name]: values[name] })
    listeners.forEach((listener) => listener())
  }

  /** Writes a value, and works out what is made of it. */
  function put(spot: Spot, value: unknown, picked?: unknown) {
    const table = tableAround(spot)
    spot.values[spot.name] = value
    tell(table?.name ?? spot.name)
    formulas.after(table ? `${table.name}.${spot.name}` : spot.name, spot.row)
    if (table?.field.summaryField?.includes(spot.name)) connect(table)
    if (isRelation(spot.field)) void link(spot, picked)
  }

  /** Where a form or a row begins, a saved value stays, and what belongs to it is looked up. */
  function begin(spot: Spot, isNew: boolean) {
    refresh(spot)
    if (isRelation(spot.field) && !isEmpty(spot.values[spot.name])) void link(spot)
    // Whoever corrects an old record is somewhere else by now.
    if (isNew) void findPlace(spot)
  }

  /* Tables. */

  /** The sum below a table also stands in a field of the form. */
  function connect({ field, rows }: Table) {
    const target = field.showSummary && connectedTo(field)
    const sums = totalsOf(
      field,
      rows.map((row) => row.values),
    )
    const sum = sums.at(-1)?.number ?? 0
    // A stored "12.50" is the same amount: nothing that depends on it has to go.
    if (target && (isEmpty(values[target]) || Number(values[target]) !== sum)) setField(target, sum)
  }
  function setRows(table: Table, rows: readonly TableRow[]) {
    const added = rows.filter((row) => !table.rows.includes(row))
    table.rows = [...rows]
    if (table.active && !rows.includes(table.active)) table.active = undefined
    layout.list(table)
    tell(table.name)
    formulas.afterRows(table.name)
    connect(table)
    for (const row of added) for (const spot of row.spots.values()) begin(spot, true)
  }
  /** A row holds what a script has written, and nothing else. What depends on it follows as in a new row. */
  function rewrite({ values, spots }: TableRow, source: Values) {
    const names = Object.keys({ ...values, ...source })
    const changed = names.filter((name) => JSON.stringify(values[name]) !== JSON.stringify(source[name]))
    for (const name of changed) {
      if (name in source) values[name] = source[name]
      else delete values[name]
    }
    if (!changed.length) return
    for (const spot of spots.values()) {
      refresh(spot)
      if (!changed.includes(spot.name)) continue
      mark(spot.key)
      if (isRelation(spot.field)) void link(spot)
    }
  }
  /** A script has written the rows of a table: those that were there keep their place, and people go on typing. */
  function writeRows(table: Table, list: unknown) {
    const sources = Array.isArray(list) ? (list as Values[]) : []
    const rows = sources.map((written, index) => {
      const source = completed(table, written)
      const row = table.rows[index]
      if (row) rewrite(row, source)
      return row ?? newRow(table, source)
    })
    setRows(table, rows)
  }

  /* Changes by people and by scripts. */

  /** How often scripts wrote a place: a script that writes its own field has the last word. */
  const written = new Map<string | undefined, number>()
  const mark = (key: string | undefined) => written.set(key, (written.get(key) ?? 0) + 1)

  function hook(spot: Spot, moment: 'change' | 'blur', data: unknown) {
    const table = tableAround(spot)
    const text = spot.field.on?.[moment]
    if (text) scripts.run(text, { data, ...(table && { rowIndex: table.rows.indexOf(spot.row!) }) })
  }

  /** Somebody, or what the form looked up, has changed a field; `picked` is the record of a choice. */
  function change(spot: Spot, value: unknown, picked?: unknown) {
    const { values, name, field } = spot
    const [before, writes] = [values[name], written.get(spot.key)]
    hook(spot, 'change', picked ?? value)
    const isRuled = written.get(spot.key) !== writes
    if (!isRuled) put(spot, value, picked)
    if (['popupSelect', 'relationForm'].includes(field.__config__.qvKey)) bring(spot, (picked ?? {}) as Row)
    // Who takes the same option again has changed nothing.
    if (!sameId(values[name], before)) follow(spot)
    if (!isRuled || values[name] !== before) return
    // The control shows what was typed. It only shows the old value again when it sees a change.
    values[name] = value
    void nextTick(() => (values[name] = before))
  }

  /** Copies columns of the picked record into other fields; from a row into those of the row. */
  function bring({ row, field }: Spot, picked: Row) {
    for (const { sourceValue, targetField } of field.__config__.transferList ?? []) {
      const value = picked[targetField] ?? ''
      const target = row && cellOf(row, sourceValue.split('-').at(-1)!)
      if (target) put(target, value)
      else if (!row) setFormData(sourceValue, value)
    }
  }

  function setField(name: string, value: unknown) {
    mark(name)
    const table = tables.get(name)
    if (table) return writeRows(table, value)
    const spot = spots.get(name)
    if (!spot) {
      values[name] = value
      return tell(name)
    }
    const current = spot.values[name]
    if (isEmpty(value) ? isEmpty(current) : value === current) return
    put(spot, value)
    follow(spot)
  }

  /** Writes "field", "table.column" in the row that was used last, or "table[3].column". */
  function setFormData(path: string, value: unknown) {
    const [, name = '', index, column] = /^([^.[\]]+)(?:\[(\d+)\])?\.(.+)$/.exec(path) ?? []
    if (!column) return path ? setField(path, value) : undefined
    const table = tables.get(name)
    const row = index ? table?.rows[Number(index)] : (table?.active ?? table?.rows[0])
    const spot = row && cellOf(row, column)
    if (!spot) return
    mark(spot.key)
    put(spot, value)
  }

  const settingsOf = (name: string) => (spots.get(name) ?? tables.get(name))?.field
  const setters = {
    setShowOrHide(name: string, show: unknown) {
      const field = settingsOf(name)
      if (field) field.__config__.noShow = !show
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
  /** What scripts have made of the settings. */
  const ruled: Ruled = {}
  const setter = (tool: keyof typeof setters) => (name: string, on: unknown) => {
    ruled[tool] = { ...ruled[tool], [name]: !!on }
    setters[tool](name, on)
  }

  /** Scripts mean this row when they name none. */
  function use(spot: Spot) {
    const table = tableAround(spot)
    if (table) table.active = spot.row
  }
  /** What people do, and not only the form itself: it is kept, and nobody leaves it by a wrong tap. */
  const byHand =
    <A extends unknown[]>(act: (...args: A) => void) =>
    (...args: A) => {
      isTouched = true
      act(...args)
    }

  const isNew = !values.id
  for (const spot of spots.values()) begin(spot, isNew)
  for (const table of tables.values()) {
    for (const row of table.rows) for (const spot of row.spots.values()) begin(spot, isNew)
    if (table.rows.length) connect(table)
  }
  formulas.all()
  for (const tool of ['setShowOrHide', 'setRequired', 'setDisabled'] as const)
    for (const [name, on] of Object.entries(start.ruled?.[tool] ?? {})) setter(tool)(name, on)

  return {
    fields,
    values,
    spots,
    around,
    spotOf,
    isShortLink: start.isShortLink,
    labelSuffix: conf.labelSuffix ?? '',
    tableOf: (field: FormField) => tables.get(field.__vModel__ ?? ''),
    /** Whether a place is that of a field, or stands in its table. */
    holds: (field: FormField, key: string) =>
      (spotOf(field)?.key ?? field.__vModel__) === key ||
      !!tables
        .get(field.__vModel__ ?? '')
        ?.rows.some(({ spots }) => [...spots.values()].some((spot) => spot.key === key)),
    /** Somebody has changed something. */
    isTouched: () => isTouched,
    /** What a `FormFrame` checks. */
    rules: rulesOf(layout, (...sought) => scripts.matches(...sought)),

    change: byHand((spot: Spot, value: unknown, picked?: unknown) => {
      use(spot)
      change(spot, value, picked)
    }),
    blur(spot: Spot, value: unknown) {
      use(spot)
      hook(spot, 'blur', value)
    },
    /** Something that holds no value was tapped, opened or closed. */
    happen(field: FormField, moment: 'click' | 'tabClick' | 'change', data: unknown) {
      const text = field.on?.[moment]
      if (text) scripts.run(text, { data })
    },

    addRow: byHand((table: Table) => setRows(table, [...table.rows, newRow(table)])),
    addRecords: byHand((table: Table, records: readonly Values[]) =>
      setRows(table, [...table.rows, ...records.map((record) => newRow(table, completed(table, record)))]),
    ),
    copyRow: byHand((table: Table, row: TableRow) =>
      setRows(table, [...table.rows, newRow(table, cloneJSON(copyOf(row)))]),
    ),
    removeRow: byHand((table: Table, row: TableRow) =>
      setRows(
        table,
        table.rows.filter((one) => one !== row),
      ),
    ),

    /* For scripts. */
    setFormData,
    setShowOrHide: setter('setShowOrHide'),
    setRequired: setter('setRequired'),
    setDisabled: setter('setDisabled'),
    ruled,
    /** A script wrote into the record itself: the fields show it, and nothing else follows. */
    write(changes: Values) {
      for (const [name, value] of Object.entries(changes)) {
        const [table, spot] = [tables.get(name), spots.get(name)]
        mark(name)
        if (table) writeRows(table, value)
        else if (spot) put(spot, value)
        else values[name] = value
      }
    },
    useScripts(runner: ScriptRunner) {
      scripts = runner
      scripts.tell({ ...values })
    },
    /** Hears of every change. */
    onChange: (listener: () => void) => void listeners.add(listener),
  }
}

export type OpenForm = ReturnType<typeof openForm>
