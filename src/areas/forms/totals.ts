import { grouped } from '@/components/form/NumberBox/numbers'
import type { FormField } from '@/utils/api/formConf'
import type { Values } from './fields'

export interface Total {
  label: string
  number: number
  text: string
}

/** The sums below a table. What is no number counts nothing. */
export function totalsOf(
  { summaryField = [], __config__: { children = [] } }: FormField,
  rows: readonly Values[],
) {
  const columns = summaryField.flatMap((name) =>
    children.filter(({ __vModel__, __config__ }) => __vModel__ === name && !__config__.noShow),
  )
  return columns.map(({ __vModel__ = '', __config__: { label = '' }, thousands }): Total => {
    const sum = rows.reduce((sum, row) => sum + (Number(row[__vModel__] ?? 0) || 0), 0)
    const number = Number(sum.toFixed(2))
    const text = rows.length && Number.isInteger(number) ? String(number) : number.toFixed(2)
    return { label, number, text: thousands && rows.length ? grouped(String(number)) : text }
  })
}

/** The field of the form that receives the sum. */
export const connectedTo = ({ Summary }: FormField) =>
  Summary?.find(({ summaryNumber }) => summaryNumber === 1)?.summaryConnect
