import { fixed, grouped } from '@/components/form/NumberBox/numbers'
import type { FormField } from '@/utils/api/formConf'
import { isFormula, type Values } from './fields'

/** The columns that a table sums up: those that its design shows. */
const summed = ({ summaryField = [], __config__: { children = [] } }: FormField) =>
  summaryField.flatMap((name) =>
    children.filter(({ __vModel__, __config__ }) => __vModel__ === name && !__config__.noShow),
  )

/** What is no number counts nothing. Tons are weighed to the kilogram, also where a column doesn't say so. */
const sumOf = ({ __vModel__ = '', precision = 3 }: FormField, rows: readonly Values[]) =>
  fixed(
    rows.reduce((sum, row) => sum + (Number(row[__vModel__] ?? 0) || 0), 0),
    Math.max(2, precision),
  )

/** The sums that stand below a table, for those who may see their columns. */
export const totalsOf = (table: FormField, rows: readonly Values[]) =>
  (table.showSummary ? summed(table) : [])
    .filter(({ __config__ }) => !__config__.barred)
    .map((column) => {
      const { __config__: config, thousands } = column
      const sum = sumOf(column, rows)
      const number = Number(sum)
      const text = rows.length && Number.isInteger(number) ? String(number) : sum.replace(/(\.\d\d)0+$/, '$1')
      return { label: config.label ?? '', text: thousands && rows.length ? grouped(String(number)) : text }
    })

/** The field of the form that receives a sum. */
export const connectedTo = ({ showSummary, Summary }: FormField) =>
  showSummary ? Summary?.find(({ summaryNumber }) => summaryNumber === 1)?.summaryConnect : undefined

/** The names of what follows from other fields: formulas, and those that receive a sum. */
export const resultsIn = (fields: ReadonlyMap<string, FormField>) =>
  new Set([...fields].flatMap(([name, field]) => (isFormula(field) ? name : (connectedTo(field) ?? []))))

/** That is the last one. */
export function lastSum(table: FormField, rows: readonly Values[]) {
  const column = summed(table).at(-1)
  return column ? Number(sumOf(column, rows)) : 0
}
