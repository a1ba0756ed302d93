import { isEmpty } from './fields'
import type { Spot } from './spots'

export type Matches = (pattern: string, value: string) => boolean

/** What stands between the slashes; flags behind them count nothing. */
const between = (pattern: string) => /\/(.*)\//s.exec(pattern)?.[1] ?? ''

/** What is wrong with a value, in the words of its design. */
export function mistakeIn({ field, values, name, row }: Spot, matches: Matches): string | undefined {
  const { regList, required, label = '' } = field.__config__
  const value = values[name]
  const blank = isEmpty(value)
  if (blank) return required ? `${label}不能为空` : undefined
  const wrong = regList?.find(({ pattern }) => pattern && !matches(between(pattern), String(value)))
  return wrong && (row ? label : '') + (wrong.message ?? '')
}
