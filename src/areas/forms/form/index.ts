import { changesIn } from '@/composables/draft'
import { cloneJSON } from '@/functions/values'
import type { Row } from '@/utils/api/forms'
import type { FormConf, FormField } from '@/utils/api/formConf'
import type { Values } from '../fields'
import { cellOf, copyOf, type Spot, type Table, type TableRow } from '../spots'
import { layOut, type FormLeft, type FormStart, type Ruled } from './layout'
import { broughtTo, changesFor, knowRows } from './returning'
import { rulesOf, type Matches } from './rules'
import { sightOf } from './sight'
import { toolsOf } from './tools'
import { writingOf } from './writing'

export type { FormLeft, FormStart }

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
  const { draft, record, seen } = start
  const layout = layOut(conf, { ...start, record: record ?? draft?.form })
  const { fields, values, spots, tables, around, spotOf, tableAround, newRow, completed } = layout

  let scripts: ScriptRunner = { tell: () => {}, run: () => {}, matches: () => true }
  const listeners = new Set<() => void>()
  const ruled = { before: {} as Values } satisfies Ruled
  const sight = sightOf(conf, start, layout, ruled)
  const writing = writingOf(layout, sight, !!draft, {
    hear(name) {
      scripts.tell({ [name]: values[name] })
      listeners.forEach((listener) => listener())
    },
    runScript: (spot, data) => hook(spot, 'change', data),
    copy,
  })

  function hook(spot: Spot, moment: 'change' | 'blur', data: unknown) {
    const table = tableAround(spot)
    const text = spot.field.on?.[moment]
    if (text) scripts.run(text, { data, ...(table && { rowIndex: table.rows.indexOf(spot.row!) }) })
  }
  /** Copies columns of the picked record into other fields; from a row into those of the row. */
  function copy({ row, field }: Spot, picked: unknown) {
    if (!['popupSelect', 'relationForm'].includes(field.__config__.qvKey)) return
    for (const { sourceValue, targetField } of field.__config__.transferList ?? []) {
      const value = (picked as Row | undefined)?.[targetField] ?? ''
      const target = row && cellOf(row, sourceValue.split('-').at(-1)!)
      if (target) writing.put('record', target, value)
      else if (!row) tools.setFormData(sourceValue, value)
    }
  }

  function setRows(table: Table, rows: readonly TableRow[]) {
    const added = rows.filter((row) => !table.rows.includes(row))
    table.rows = [...rows]
    if (table.active && !rows.includes(table.active)) table.active = undefined
    layout.list(table)
    writing.afterRows(table, added)
  }

  /** The places and tables that people have filled in. They are kept, and nobody leaves them by a wrong tap. */
  const typed = new Set(draft?.typed)
  function change(table: Table, rows: readonly TableRow[]) {
    sight.look()
    typed.add(table.name)
    setRows(table, rows)
  }
  /** Scripts mean this row when they name none. */
  function use(spot: Spot) {
    sight.look()
    const table = tableAround(spot)
    if (table) table.active = spot.row
  }

  const merged = draft && record && changesFor(fields, draft, record)
  const earlier = merged ? merged.ruled : draft?.ruled
  const tools = toolsOf(layout, writing, { seen, earlier, ruled, sight, typed, setRows })
  writing.open()
  const begun = record ? cloneJSON(values) : {}
  if (merged) {
    knowRows(merged.mine, tables)
    tools.write(merged.mine)
    // A total that was rounded off by hand stays, though its rows have come after it.
    tools.write(merged.mine)
    // Nor do those fields count now that the person had done without.
    ruled.before = { ...earlier?.before }
    for (const name of Object.keys(ruled.before)) writing.turn(name)
  }
  if (draft) for (const key of broughtTo(layout, merged?.mine)) typed.add(key)
  const typedNames = () => [...typed].filter((name) => spots.has(name) || tables.has(name))
  let { sent } = draft ?? {}

  return {
    fields,
    values,
    ruled,
    /** The values as they go out. */
    record: (): Values => Object.fromEntries(Object.keys(values).map((name) => [name, sight.valueOf(name)])),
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
    /** The names of what somebody has changed; of a table, its own. */
    typed: typedNames,
    /** For whoever comes back to it. */
    left: (): FormLeft => ({
      // What may have arrived without a reply can be taken back.
      form: { ...changesIn(values, begun), ...(sent && changesIn(values, sent)) },
      before: record,
      sent,
      ruled,
      typed: typedNames(),
    }),
    /** These values go out. Until there is a reply, they may stand in the record. */
    send: (values: Values | undefined) => void (sent = values),
    /** What colleagues had changed when somebody returned with changes of their own. */
    merged,
    /** What a `FormFrame` checks. */
    rules: rulesOf(layout, (...sought) => scripts.matches(...sought), writing.incomplete),
    complete: writing.complete,

    change(spot: Spot, value: unknown, picked?: unknown) {
      use(spot)
      typed.add(spot.key).add(tableAround(spot)?.name ?? spot.key)
      writing.put('person', spot, value, picked)
    },
    blur(spot: Spot, value: unknown) {
      use(spot)
      hook(spot, 'blur', value)
    },
    /** Something that holds no value was tapped, opened or closed. */
    happen(field: FormField, moment: 'click' | 'tabClick' | 'change', data: unknown) {
      sight.look()
      const text = field.on?.[moment]
      if (text) scripts.run(text, { data })
    },

    addRow: (table: Table) => change(table, [...table.rows, newRow(table)]),
    addRecords: (table: Table, records: readonly Values[]) =>
      change(table, [...table.rows, ...records.map((record) => newRow(table, completed(table, record)))]),
    copyRow: (table: Table, row: TableRow) =>
      change(table, [...table.rows, newRow(table, cloneJSON(copyOf(row)))]),
    removeRow: (table: Table, row: TableRow) =>
      change(
        table,
        table.rows.filter((one) => one !== row),
      ),

    /** For scripts. */
    ...tools,
    useScripts(runner: ScriptRunner) {
      scripts = runner
      scripts.tell({ ...values })
    },
    /** Hears of every change. */
    onChange: (listener: () => void) => void listeners.add(listener),
  }
}

export type OpenForm = ReturnType<typeof openForm>
