/*
 * Prepares the rows behind an answer's chart or table: `columnsOf` picks the fields, by which
 * `valueText` words a value and `searched` filters the rows.
 */
import type { AnswerRow, ChartJson, Field } from '@/areas/assistant/answerData'

/** The fields that an answer's chart or table is made of. */
export function columnsOf({ type = '', columns = [], axis = {} }: ChartJson): readonly Field[] {
  if (type === 'table') return columns
  if (!['column', 'bar', 'line', 'pie'].includes(type)) return []
  return [axis.x, axis.y, axis.series].filter((field) => field !== undefined)
}

const units: Record<string, string> = { measure_area: '㎡', investment_amount: '万元' }

export function valueText(row: AnswerRow, { value: key }: Field): string {
  if (!key) return ''
  const value = row[key]
  // Zero counts as missing, as a number or as text, just like an empty value.
  const isMissing = !value || value === '0'
  const unit = isMissing && key === 'investment_amount' ? '' : (units[key] ?? '')
  return (isMissing ? '暂无' : String(value)) + unit
}

/** The rows with these words in one of their fields. */
export function searched(rows: readonly AnswerRow[], columns: readonly Field[], words: string) {
  if (!words.trim()) return rows
  // Blanks are not trimmed here, so "r b" finds "Tower B", but "b " with a blank at its end
  // doesn't.
  const sought = words.toLowerCase()
  return rows.filter((row) =>
    columns.some(({ value: key }) =>
      String(row[key] || '')
        .toLowerCase()
        .includes(sought),
    ),
  )
}
