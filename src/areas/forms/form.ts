import { computed, nextTick, reactive, type ComputedRef } from 'vue'
import type { Rule } from '@/components/form/FormFrame/rules'
import type { Surroundings } from '@/components/Qv/kinds'
import { locate } from '@/components/Qv/Location/locate'
import type { FormLocation } from '@/components/Qv/Location/location'
import { readJson } from '@/platform/pages'
import { cloneJSON } from '@/functions/values'
import type { Row } from '@/utils/api/forms'
import type { FormConf, FormField, Parameter } from '@/utils/api/formConf'
import { getParamList } from '@/utils/qv'
import { currentOf, type Profile } from './defaults'
import {
  emptyOf,
  followed,
  followsPeople,
  fullName,
  hasOptions,
  hideOrphans,
  isAttribute,
  isEmpty,
  isFormula,
  isRelation,
  listOf,
  onPhone,
  sameId,
  sourcesOf,
  withinOf,
  withoutGrids,
  type Values,
} from './fields'
import { calculate } from './formula'
import { isMoment, limitsOf } from './limits'
import { lookUp } from './linked'
import { mistakeIn, type Matches } from './mistakes'
import { loadsOptions, optionLoader } from './options'
import { copyOf, rowOf, spotFor, tableOf, type Spot, type Table, type TableRow } from './spots'
import { connectedTo, totalsOf } from './totals'

export interface FormStart {
  /** The stored values, with `id` and `flowId`; none for a new record. */
  record?: Values
  /** The record that its QR codes name. */
  named?: Surroundings['record']
  me?: Profile
  /** Whether the person may see a field, by its full name. */
  maySee?: (name: string) => boolean
  /** Everything is only read. */
  locked?: boolean
}

/** What scripts take part in. */
export interface ScriptRunner {
  tell(changed: Values): void
  run(text: string, argument: Values): void
  matches: Matches
}

const silent: ScriptRunner = { tell: () => {}, run: () => {}, matches: () => true }

/** A form whose formulas name each other in a circle comes to rest after so many rounds. */
const rounds = 10

/**
 * An open form: a design and a record go in; values, settings, options, rows, mistakes and the record to save come out.
 * It owns all that goes on between its fields, whether anybody sees them or not.
 */
export function openForm(conf: FormConf, { record = {}, named, me = {}, maySee, locked }: FormStart = {}) {
  const now = Date.now()
  const fields = reactive(withoutGrids(cloneJSON(conf.fields ?? [])))
  const values: Values = reactive({ id: record.id ?? null, flowId: record.flowId ?? '' })
  const spots = new Map<string, Spot>()
  const tables = new Map<string, Table>()
  const spotOf = new WeakMap<FormField, Spot>()
  let scripts = silent

  /* What stands around a field. */

  const columnOf = (name: string, row?: TableRow) => {
    const [table = '', column] = name.split('-')
    return column && row && tables.get(table)?.rows.includes(row) ? column : undefined
  }
  /** A field as another one names it; a column is that of the same row. */
  const valueAt = (name: string, row?: TableRow) => {
    const column = columnOf(name, row)
    return column ? row!.values[column] : values[name]
  }
  const aroundOf = (row?: TableRow): Surroundings => ({
    values,
    row: row?.values ?? values,
    record: named,
    parametersOf: (list?: readonly Parameter[]) => getParamList(list, values, (name) => valueAt(name, row)),
  })
  const around = aroundOf()

  /* The design as it holds for this person and this record. */

  hideOrphans(fields)
  for (const field of withinOf(fields)) {
    const name = fullName(field)
    if (!field.__vModel__) continue
    if (maySee && !maySee(name)) field.__config__.noShow = true
    if (locked) field.disabled = true
  }

  /** What a field begins with, unless the record says so. */
  const beginning = (field: FormField, isNew = true) => {
    const { defaultCurrent, defaultValue } = field.__config__
    const current = isNew && defaultCurrent ? currentOf(field, me, Date.now()) : undefined
    return current ?? (defaultValue === undefined ? undefined : cloneJSON(defaultValue))
  }

  function place(list: readonly FormField[]) {
    for (const field of list) {
      const { __vModel__: name, __config__: config } = field
      if (config.qvKey === 'table') {
        const table = tableOf(field)
        tables.set(table.name, table)
        setRows(table, name && name in record ? record[name] : config.defaultValue)
        continue
      }
      if (name || isAttribute(field)) {
        const spot = spotFor(field, values, around)
        spots.set(spot.key, spot)
        spotOf.set(field, spot)
        if (name) values[name] = name in record ? record[name] : beginning(field, !record.id)
      }
      place(config.children ?? [])
    }
  }

  /* Tables. */

  const newRow = (table: Table, source?: Values) => {
    const own = { ...source }
    for (const column of table.columns)
      if (column.__vModel__ && !source) own[column.__vModel__] = beginning(column)
    return rowOf(table, own, aroundOf)
  }
  /** Rows have come, gone or moved: the record lists them anew. */
  function rowsChanged(table: Table) {
    values[table.name] = table.rows.map((row) => row.values)
    changed(table.name)
    for (const formula of formulas)
      if (formula.refs.some((ref) => ref.startsWith(`${table.name}.`))) work(formula)
    connect(table)
  }
  function setRows(table: Table, list: unknown) {
    const sources = Array.isArray(list) ? (list as Values[]) : []
    table.rows = sources.map((source, index) => {
      const row = table.rows[index]
      return row ? (Object.assign(row.values, source), row) : newRow(table, source)
    })
    values[table.name] = table.rows.map((row) => row.values)
  }
  function addRows(table: Table, added: readonly TableRow[]) {
    table.rows = [...table.rows, ...added]
    table.active ??= table.rows[0]
    rowsChanged(table)
    for (const row of added) row.spots.forEach((spot) => begin(spot))
  }
  function connect(table: Table) {
    const target = table.field.showSummary && connectedTo(table.field)
    const total = totalsOf(
      table.field,
      table.rows.map((row) => row.values),
    ).at(-1)
    if (target) setField(target, total?.number ?? 0)
  }

  /* What follows a change. */

  const all = withinOf(fields)
  const dependents = new Map<string, FormField[]>()
  for (const field of all)
    for (const source of sourcesOf(field)) dependents.set(source, [...(dependents.get(source) ?? []), field])

  /** The places of a field: one in the form, or one in each row. */
  const spotsOf = (field: FormField): Spot[] => {
    const { __vModel__: name = '', __config__: config } = field
    const table = config.isSubTable && tables.get(config.parentVModel ?? '')
    if (!table) return [spots.get(name) ?? spotOf.get(field)].filter((spot) => !!spot)
    return table.rows.flatMap((row) => row.spots.get(name) ?? [])
  }

  const formulas = all.filter(isFormula).map((field) => ({
    field,
    refs: (field.expression ?? []).flatMap((token) => (typeof token === 'string' ? [] : token.__vModel__)),
    busy: 0,
  }))
  const attributes = all.filter(isAttribute)

  const kinds = new Map(all.map((field) => [fullName(field).replace('-', '.'), field.__config__.qvKey]))

  function read(ref: string, row?: TableRow) {
    const [owner = '', column] = ref.split('.')
    const kind = kinds.get(ref)
    if (!column) return { kind, values: [values[owner]] }
    const table = tables.get(owner)
    if (!table) console.warn('计算公式出错, 可能包含无效的组件值')
    const rows = row && table?.rows.includes(row) ? [row] : (table?.rows ?? [])
    return { kind, values: rows.map((one) => one.values[column]) }
  }

  function work(formula: (typeof formulas)[number], row?: TableRow) {
    if (formula.busy > rounds) return
    formula.busy++
    for (const spot of spotsOf(formula.field)) {
      if (row && spot.row && spot.row !== row) continue
      const result = calculate(spot.field, (ref) => read(ref, spot.row)) ?? ''
      if (!sameId(result, spot.values[spot.name])) put(spot, result)
    }
    formula.busy--
  }

  const listeners = new Set<() => void>()
  /** Tells the scripts, and whoever keeps a draft. */
  function changed(name: string) {
    scripts.tell({ [name]: values[name] })
    listeners.forEach((listener) => listener())
  }

  /** Writes a value, and works out what is made of it. */
  function put(spot: Spot, value: unknown, picked?: unknown) {
    spot.values[spot.name] = value
    const { isSubTable, parentVModel = '' } = spot.field.__config__
    const table = isSubTable ? tables.get(parentVModel) : undefined
    changed(table?.name ?? spot.name)
    const ref = table ? `${table.name}.${spot.name}` : spot.name
    for (const formula of formulas) if (formula.refs.includes(ref)) work(formula, spot.row)
    if (table?.field.summaryField?.includes(spot.name)) connect(table)
    if (isRelation(spot.field)) void link(spot, picked)
  }

  /** What a field takes from others beside its value: options, people, limits. */
  function refresh(spot: Spot, anew = false) {
    const { field, row } = spot
    if (followsPeople(field)) field.ableRelationIds = listOf(valueAt(field.relationField!, row))
    else if (isMoment(field))
      Object.assign(
        field,
        limitsOf(field, now, (name) => valueAt(name, row)),
      )
    else if (hasOptions(field) && loadsOptions(field)) void loadOptions(spot, anew)
  }

  /** Fields that depend on a changed one are emptied, and those that depend on them. */
  function follow(source: Spot) {
    for (const dependent of dependents.get(fullName(source.field)) ?? []) {
      for (const target of spotsOf(dependent)) {
        if (source.row && target.row !== source.row) continue
        if (!isEmpty(target.values[target.name])) {
          put(target, emptyOf(target.field))
          if (target.row === source.row) follow(target)
        }
        refresh(target, true)
      }
    }
  }

  /* What has to be asked for. The latest answer counts. */

  const load = optionLoader()
  const turns = new WeakMap<Spot, number>()
  const takeTurn = (spot: Spot) => {
    const own = (turns.get(spot) ?? 0) + 1
    turns.set(spot, own)
    return () => turns.get(spot) === own
  }

  async function loadOptions(spot: Spot, anew: boolean) {
    const latest = takeTurn(spot)
    spot.field.options = []
    const parameters = spot.around.parametersOf(spot.field.__config__.templateJson)
    const options = await load(spot.field, parameters, anew)
    if (latest()) spot.field.options = options
  }

  /** Shows the columns of a record in the fields that follow its owner. */
  function spread(owner: Spot, record: Row | undefined) {
    for (const attribute of attributes) {
      if (followed(attribute) !== owner.name) continue
      for (const spot of spotsOf(attribute)) {
        const value = record?.[attribute.showField ?? ''] ?? ''
        if (spot.row === owner.row && !sameId(spot.values[spot.name], value)) change(spot, value)
      }
    }
  }

  async function link(spot: Spot, picked?: unknown) {
    const latest = takeTurn(spot)
    const { field } = spot
    const value = spot.values[spot.name]
    if (isEmpty(value)) {
      field.name = ''
      return spread(spot, undefined)
    }
    if (picked) {
      // Until the whole record is there, its own columns stand; those of an earlier one are gone.
      field.name = listOf(picked)
        .map((row) => String((row as Row)[field.relationField ?? ''] ?? ''))
        .filter(Boolean)
        .join()
      if (!field.multiple) spread(spot, picked as Row)
    }
    const linked = await lookUp(field, value, spot.around.parametersOf(field.templateJson)).catch(
      () => undefined,
    )
    if (!linked || !latest()) return
    field.name = linked.text
    if (linked.record) spread(spot, linked.record)
  }

  /* Changes by people and by scripts. */

  /** How often scripts wrote a place: a script that writes its own field has the last word. */
  const written = new Map<string, number>()
  const mark = (key: string) => written.set(key, (written.get(key) ?? 0) + 1)

  function hook(spot: Spot, moment: 'change' | 'blur', data: unknown) {
    const text = spot.field.on?.[moment]
    const { row } = spot
    const table = row && tables.get(spot.field.__config__.parentVModel ?? '')
    if (table) table.active = row
    if (text) scripts.run(text, { data, ...(table && { rowIndex: table.rows.indexOf(row!) }) })
  }

  /** Somebody, or what the form looked up, has changed a field; `picked` is the record of a choice. */
  function change(spot: Spot, value: unknown, picked?: unknown) {
    const { values, name } = spot
    const [before, writes] = [values[name], written.get(spot.key)]
    hook(spot, 'change', picked ?? value)
    const ruled = written.get(spot.key) !== writes
    if (!ruled) put(spot, value, picked)
    if (['popupSelect', 'relationForm'].includes(spot.field.__config__.qvKey))
      bring(spot, (picked ?? {}) as Row)
    follow(spot)
    if (!ruled || values[name] !== before) return
    // The control shows what was typed. It only shows the old value again when it sees a change.
    values[name] = value
    void nextTick(() => (values[name] = before))
  }

  /** Copies columns of the picked record into other fields. */
  function bring({ row, field }: Spot, picked: Row) {
    for (const { sourceValue, targetField } of field.__config__.transferList ?? []) {
      const value = picked[targetField] ?? ''
      const target = row?.spots.get(sourceValue.split('-').at(-1)!)
      if (target) put(target, value)
      else if (!row) setFormData(sourceValue, value)
    }
  }

  function setField(name: string, value: unknown) {
    mark(name)
    const table = tables.get(name)
    if (table) {
      setRows(table, value)
      return rowsChanged(table)
    }
    const spot = spots.get(name)
    if (!spot) {
      values[name] = value
      return changed(name)
    }
    const current = spot.values[name]
    if (isEmpty(value) ? isEmpty(current) : typeof value !== 'object' && value === current) return
    put(spot, value)
    follow(spot)
  }

  /** Writes "field", "table.column" in the row that was used last, or "table[3].column". */
  function setFormData(path: string, value: unknown) {
    const [, name = path, index, column] = /^([^.[\]]+)(?:\[(\d+)\])?\.(.+)$/.exec(path) ?? []
    if (!column) return path ? setField(path, value) : undefined
    const table = tables.get(name)
    const row = index ? table?.rows[Number(index)] : (table?.active ?? table?.rows[0])
    const spot = row?.spots.get(column)
    if (!spot) return
    mark(spot.key)
    put(spot, value)
  }

  const settingOf = (name: string) => spots.get(name)?.field ?? tables.get(name)?.field

  /** Where a form begins, a saved value stays, and what belongs to it is looked up. */
  function begin(spot: Spot) {
    refresh(spot)
    if (isRelation(spot.field) && !isEmpty(spot.values[spot.name])) void link(spot)
    if (spot.field.autoLocation && !placeIn(spot)) void findPlace(spot)
  }

  const placeIn = ({ values, name }: Spot) => readJson<FormLocation>(String(values[name] ?? ''))?.fullAddress
  async function findPlace(spot: Spot) {
    try {
      const place = await locate(spot.field)
      // Somebody may have been faster by hand.
      if (place && !placeIn(spot)) change(spot, place)
    } catch (reason) {
      console.warn('The place of the phone is unknown:', reason)
      spot.field.failure = '定位失败，请检查网络畅通、定位开启后重试'
    }
  }

  place(fields)
  spots.forEach(begin)
  for (const table of tables.values()) {
    for (const row of table.rows) row.spots.forEach(begin)
    if (table.rows.length) connect(table)
  }
  formulas.forEach((formula) => work(formula))

  /* What is wrong with what can be seen. */

  const visible = (list: readonly FormField[]): Spot[] =>
    list.filter(onPhone).flatMap((field) => {
      const table = field.__config__.qvKey === 'table' && tables.get(field.__vModel__ ?? '')
      if (!table) return [spotOf.get(field) ?? [], visible(field.__config__.children ?? [])].flat()
      return table.rows.flatMap(({ spots }) => [...spots.values()].filter(({ field }) => onPhone(field)))
    })
  const mistakes = new WeakMap<Spot, ComputedRef<string | undefined>>()
  const mistakeOf = (spot: Spot) => {
    let mistake = mistakes.get(spot)
    // Only the changed field is checked anew.
    if (!mistake)
      mistakes.set(
        spot,
        (mistake = computed(() => mistakeIn(spot, (...sought) => scripts.matches(...sought)))),
      )
    return mistake.value
  }
  /** "明细(2)金额": where a mistake in a table is. */
  const placeOf = ({ row, field: { __config__: config } }: Spot) => {
    const table = row && tables.get(config.parentVModel ?? '')
    return table ? `${table.field.__config__.label ?? ''}(${table.rows.indexOf(row) + 1})` : ''
  }
  const rules = computed(() =>
    visible(fields).map((spot): Rule => {
      const mistake = mistakeOf(spot)
      return [spot.key, !mistake, mistake ?? '', placeOf(spot) + (mistake ?? '')]
    }),
  )

  return {
    fields,
    values,
    around,
    labelSuffix: conf.labelSuffix ?? '',
    rules,
    spots,
    /** Where the value of a field stands; a heading has none. */
    spotOf: (field: FormField) => spotOf.get(field),
    tableOf: (field: FormField) => tables.get(field.__vModel__ ?? ''),

    change,
    blur: (spot: Spot, value: unknown) => hook(spot, 'blur', value),
    /** Something that holds no value was tapped, opened or closed. */
    happen(field: FormField, moment: 'click' | 'tabClick' | 'change', data: unknown) {
      const text = field.on?.[moment]
      if (text) scripts.run(text, { data })
    },

    addRow: (table: Table) => addRows(table, [newRow(table)]),
    addRecords: (table: Table, records: readonly Values[]) =>
      addRows(
        table,
        records.map((record) => newRow(table, record)),
      ),
    copyRow: (table: Table, row: TableRow) => addRows(table, [newRow(table, cloneJSON(copyOf(row)))]),
    removeRow(table: Table, row: TableRow) {
      table.rows = table.rows.filter((one) => one !== row)
      if (table.active === row) table.active = undefined
      rowsChanged(table)
    },

    /* For scripts. */
    setFormData,
    setShowOrHide(name: string, show: unknown) {
      const field = settingOf(name)
      if (field) field.__config__.noShow = !show
    },
    setRequired(name: string, required: unknown) {
      const field = settingOf(name)
      if (field) field.__config__.required = !!required
    },
    setDisabled(name: string, disabled: unknown) {
      const field = settingOf(name)
      if (field) field.disabled = !!disabled
      for (const row of tables.get(name)?.rows ?? [])
        for (const [column, spot] of row.spots)
          spot.field.disabled =
            !!disabled || tables.get(name)!.columns.find((one) => one.__vModel__ === column)?.disabled
    },
    /** A script wrote into the record itself: the fields show it, and nothing else follows. */
    write(changes: Values) {
      for (const [name, value] of Object.entries(changes)) {
        const table = tables.get(name)
        const spot = spots.get(name)
        mark(name)
        if (table) {
          setRows(table, value)
          rowsChanged(table)
        } else if (spot) put(spot, value)
        else values[name] = value
      }
    },
    useScripts(runner: ScriptRunner) {
      scripts = runner
      scripts.tell({ ...values })
    },
    /** Hears of every change. */
    onChange(listener: () => void) {
      listeners.add(listener)
    },
  }
}

export type OpenForm = ReturnType<typeof openForm>
