import type { ChartData } from '@/components/show/Chart/option'
import { readJson } from '@/platform/pages'

export interface Field {
  /** What people read. */
  name: string
  /** The key in the rows. */
  value: string
}

/** How an answer wants its figures to be shown. */
export interface ChartJson {
  /** "table", "bar", "line" or "pie"; whatever else has no other meaning is drawn in columns. */
  type?: string
  title?: string
  axis?: { x?: Field; y?: Field; series?: Field }
  columns?: readonly Field[]
}

export type AnswerRow = Record<string, string | number | null | undefined>

export interface AnswerTable {
  columns: readonly Field[]
  tableData: readonly AnswerRow[]
}

/** The list in a JSON text; an empty one where it holds none. */
export function listIn<T>(text: string | null | undefined): readonly T[] {
  const list = readJson<T[]>(text ?? '')
  return Array.isArray(list) ? list : []
}

const kinds = {
  column: { names: 'x', values: 'y', color: '#2f86f6' },
  bar: { names: 'y', values: 'x', color: '#0e8043' },
  line: { names: 'x', values: 'y', color: '#d92d32' },
  pie: { names: 'series', values: 'y', color: undefined },
} as const

const isKind = (type = ''): type is keyof typeof kinds => Object.hasOwn(kinds, type)

/** Makes a table or a chart of an answer's figures. Throws when the answer doesn't say which of them to take. */
export function universalChartConverter(
  { type, title = '', axis = {}, columns = [] }: ChartJson,
  rows: readonly AnswerRow[],
): AnswerTable | ChartData {
  if (type === 'table') return { columns, tableData: rows }
  const kind = isKind(type) ? type : 'column'
  const { names, values, color } = kinds[kind]
  const [name, value] = [axis[names], axis[values]]
  if (!name || !value) throw new Error(`A ${kind} chart lacks its ${name ? values : names}.`)

  const measure = axis.y?.name ?? ''
  const people = measure.includes('人') ? '人' : ''
  return {
    kind: kind === 'pie' ? 'ring' : kind,
    title,
    categories: rows.map((row) => String(row[name.value] ?? '')),
    series: [{ name: kind === 'column' ? title : measure, color, data: rows.map((row) => row[value.value]) }],
    values: true,
    ...(kind !== 'pie' && { xName: axis.x?.name, yName: measure }),
    ...(kind === 'column' && { tip: (point) => `${measure}: ${point.value}` }),
    ...(kind === 'pie' && { tip: (point) => `${measure}${point.name}: ${point.value}${people}` }),
  }
}

/** The table or chart in an answer's JSON texts; none where they hold neither. */
export function dataIn(chartJson?: string | null, sqlResult?: string | null) {
  const description = readJson<ChartJson>(chartJson ?? '')
  if (!description) return undefined
  try {
    return universalChartConverter(description, listIn(sqlResult))
  } catch (failure) {
    console.warn('图表初始化失败:', failure)
    return undefined
  }
}

/** A chat shows only figures that the answer wants to be seen. */
export function kindOf(chartJson?: string | null, sqlResult?: string | null): 'table' | 'chart' | undefined {
  const type = readJson<ChartJson>(chartJson ?? '')?.type
  const data = type && type !== 'text' ? dataIn(chartJson, sqlResult) : undefined
  if (!data) return undefined
  if ('tableData' in data) return data.columns.length ? 'table' : undefined
  return 'chart'
}
