import { kindOf } from '@/components/Qv/kinds'
import { cloneJSON } from '@/functions/values'
import type { FormConf, FormField } from '@/utils/api/formConf'

/* What the engine reads out of a design, without any values. */

export type Values = Record<string, unknown>

/** A record's id may be a number here and a text there. */
export const sameId = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

/** "37.50" is the same amount as 37.5. */
export const sameNumber = (one: unknown, other: unknown) =>
  sameId(one, other) || (!isEmpty(one) && !isEmpty(other) && Number(one) === Number(other))

export const isEmpty = (value: unknown) =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length)

export { listOf } from '@/components/Qv/options'

/** The field and all within it, each before its own children. */
export const withinOf = (fields: readonly FormField[]): FormField[] =>
  fields.flatMap((field) => [field, ...withinOf(field.__config__.children ?? [])])

/** The fields whose values stand in the record itself, by their names. Those of columns stand in its tables. */
export const namedIn = (fields?: readonly FormField[]) =>
  new Map(
    withinOf(fields ?? []).flatMap((field) => {
      const { __vModel__: name, __config__: config } = field
      return name && !config.isSubTable ? [[name, field] as const] : []
    }),
  )

/** Grids only place fields on a wide screen. On the phone these stand one below the other. */
export function withoutGrids(fields: readonly FormField[]): FormField[] {
  return fields.flatMap((field) => {
    const { children } = field.__config__
    if (!children) return field
    const inner = withoutGrids(children)
    if (field.__config__.qvKey !== 'tableGrid')
      return { ...field, __config__: { ...field.__config__, children: inner } }
    // Rows hold cells, and these the fields.
    return inner.flatMap((row) =>
      (row.__config__.children ?? []).flatMap((cell) => cell.__config__.children ?? []),
    )
  })
}

/** All scripts of a design. */
export const scriptsOf = ({ fields, funcs }: FormConf): string[] =>
  [funcs, ...withinOf(fields).map(({ on }) => on)].flatMap((texts) =>
    Object.values(texts ?? {}).filter(Boolean),
  )

/** The phone shows the field to this person, as far as its design says. */
export const onPhone = ({ __config__: { noShow, barred, visibility, owner } }: FormField): boolean =>
  !noShow && !barred && (!visibility || visibility.includes('app')) && (!owner || onPhone(owner))

/** What the mark beside a field's name explains. */
export const helpOf = ({ helpMessage, tipLabel, __config__ }: FormField) =>
  helpMessage || tipLabel || __config__.tipLabel

/** "supplier_qvTable_orders1" stands for the field "supplier". */
export const followed = ({ relationField = '' }: FormField) => relationField.split('_qvTable_')[0]!

export const isAttribute = ({ __config__: { qvKey } }: FormField) =>
  qvKey === 'relationFormAttr' || qvKey === 'popupAttr'

/** The record keeps the value; what is only shown is made anew whenever a form opens. */
export const isStored = ({ __vModel__, isStorage }: FormField) => !!__vModel__ && isStorage !== 0

/** A design with other fields in sight; those that aren't named stay as they are. */
export function asSeen(conf: FormConf, seen: Record<string, boolean> = {}): FormConf {
  const fields = cloneJSON(conf.fields ?? [])
  for (const [name, { __config__: config }] of namedIn(fields)) if (name in seen) config.noShow = !seen[name]
  return { ...conf, fields }
}

/**
 * Leaves to the person what they may see, by its full name; without `maySee` that is all. What is only shown of a linked
 * record goes with the field that links it.
 */
export function limitTo(maySee: ((name: string) => boolean) | undefined, fields: readonly FormField[]) {
  const all = withinOf(fields)
  for (const field of all) {
    const { __vModel__: name, __config__: config } = field
    config.barred = !!name && maySee?.(fullName(field)) === false
    if (name || !isAttribute(field)) continue
    config.owner = all.find(
      ({ __vModel__, __config__ }) =>
        __vModel__ && __vModel__ === followed(field) && __config__.parentVModel === config.parentVModel,
    )
  }
}

/** What a field holds once it is emptied. */
export function emptyOf(field: FormField): '' | [] {
  const { emptyList } = kindOf(field)
  return emptyList === true || (emptyList && field.multiple) ? [] : ''
}

/** A switch that is off, as its value or in words. */
export const isOff = (value: unknown) => /^(0|false|否|关)$/.test(String(value))

/** It holds several things that each stand for themselves: files, people, ticked options. */
export const isList = (field: FormField) => !!field.multiple || kindOf(field).holds === 'list'

export const hasOptions = (field: FormField) => !!kindOf(field).hasOptions

/** Kinds whose record, or rows, the engine looks up. */
export const isRelation = ({ __config__: { qvKey } }: FormField) =>
  ['relationForm', 'popupSelect', 'popupTableSelect'].includes(qvKey)
export const isFormula = ({ __config__: { qvKey } }: FormField) =>
  qvKey === 'calculate' || qvKey === 'dateCalculate'

/** What it shows is a value of its own. */
export const holdsValue = (field: FormField) => !!field.__vModel__ && kindOf(field).holds !== 'nothing'

export const isSystem = (field: FormField) => kindOf(field).holds === 'system'

/** People are chosen out of the departments, positions, roles or groups that another field holds. */
export const followsPeople = ({ __config__: { qvKey }, selectType = '', relationField }: FormField) =>
  qvKey === 'userSelect' && !!relationField && ['dep', 'pos', 'role', 'group'].includes(selectType)

/** The fields on which a field depends: when one changes, it is emptied and asks anew. A column is "table-column". */
export function sourcesOf(field: FormField): string[] {
  const { qvKey, dataType, templateJson, startRelationField, endRelationField } = field.__config__
  const parameters = (list = field.templateJson) => (list ?? []).map(({ relationField }) => relationField)
  let names: (string | undefined)[] = []
  if (followsPeople(field)) names = [field.relationField]
  else if (hasOptions(field) && dataType === 'dynamic') names = parameters(templateJson ?? [])
  else if (kindOf(field).isMoment) names = [startRelationField, endRelationField]
  else if (qvKey === 'popupSelect') names = parameters()
  return [...new Set(names.filter((name) => name && !name.startsWith('@')))] as string[]
}

/** The name under which others know a field: that of a column has its table's in front. */
export const fullName = ({ __vModel__ = '', __config__: { isSubTable, parentVModel } }: FormField) =>
  isSubTable && parentVModel ? `${parentVModel}-${__vModel__}` : __vModel__
