import { computed, type ComputedRef } from 'vue'
import type { Rule } from '@/components/form/FormFrame/rules'
import { kindOf } from '@/components/Qv/kinds'
import type { FormField } from '@/utils/api/formConf'
import { holdsValue, isAttribute, isEmpty, isSystem, onPhone } from '../fields'
import type { Spot, Table } from '../spots'
import type { Layout } from './layout'

export type Matches = (pattern: string, value: string) => boolean

/** What stands between the slashes; flags behind them count nothing. */
const between = (pattern: string) => /\/(.*)\//s.exec(pattern)?.[1] ?? ''

/** Designs also mark what nobody can fill in: that would hold back every record. */
export function mustFill(field: FormField, mode: 'form' | 'cell') {
  const canFill = holdsValue(field) && !isSystem(field) && !isAttribute(field) && !field.disabled
  return !!field.__config__.required && canFill && !!kindOf(field)[mode]
}

/** There is a button that brings rows. */
export const mustHaveRows = ({ __config__: { required }, disabled, footerBtnsList }: FormField) =>
  !!required && !disabled && !!footerBtnsList?.some(({ show }) => show)

/** What is wrong with a value, in the words of its design. */
function mistakeIn({ field, values, name, row }: Spot, matches: Matches): string | undefined {
  const { regList, label = '' } = field.__config__
  const value = values[name]
  if (isEmpty(value)) return mustFill(field, row ? 'cell' : 'form') ? `${label}不能为空` : undefined
  const wrong = regList?.find(({ pattern }) => pattern && !matches(between(pattern), String(value)))
  return wrong && (row ? label : '') + (wrong.message ?? '')
}

/** What people see is checked, also in panes that are closed, and nothing else. */
export function rulesOf(
  { fields, tables, spotOf, tableAround }: Layout,
  matches: Matches,
  /** Links without what belongs to them; also one that nobody sees may bring a price. */
  incomplete: () => readonly Spot[],
) {
  const visible = (list: readonly FormField[]): (Spot | Table)[] =>
    list.filter(onPhone).flatMap((field) => {
      const table = field.__config__.qvKey === 'table' && tables.get(field.__vModel__ ?? '')
      if (!table) return [spotOf(field) ?? [], visible(field.__config__.children ?? [])].flat()
      const cells = table.rows.flatMap(({ spots }) => [...spots.values()])
      return [table, ...cells.filter(({ field }) => onPhone(field))]
    })

  const mistakes = new WeakMap<Spot, ComputedRef<string | undefined>>()
  /** Only a changed field is checked anew. */
  function mistakeOf(spot: Spot) {
    const mistake = mistakes.get(spot) ?? computed(() => mistakeIn(spot, matches))
    mistakes.set(spot, mistake)
    return mistake.value ?? ''
  }
  /** "明细(2)" stands before a mistake in that row. */
  function placeOf(spot: Spot) {
    const table = tableAround(spot)
    return table ? `${table.field.__config__.label ?? ''}(${table.rows.indexOf(spot.row!) + 1})` : ''
  }
  const missing = (spot: Spot): Rule => {
    const mistake = `${spot.field.__config__.label ?? ''}的内容没有加载出来，请重试`
    return [spot.key, false, mistake, placeOf(spot) + mistake]
  }
  return computed(() => [
    ...incomplete().map(missing),
    ...visible(fields).map((spot): Rule => {
      if ('rows' in spot) {
        const { name, field, rows } = spot
        return [name, !!rows.length || !mustHaveRows(field), `${field.__config__.label ?? ''}不能为空`]
      }
      const mistake = mistakeOf(spot)
      return [spot.key, !mistake, mistake, placeOf(spot) + mistake]
    }),
  ])
}
