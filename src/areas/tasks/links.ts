import type { RelatedFunctionLink } from '@/store/modules/plan'
import type { RelationMenuItem, RelationTitle } from '@/utils/api/plans'

/** A ticked row of a list of approvals or records. */
export type LinkableRow = Readonly<Record<string, unknown>>

const textOf = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : ''

/** A value of a row, also deep in it: "createUser.realname". */
const read = (row: unknown, path: string): string =>
  textOf(
    path
      .split('.')
      .reduce<unknown>((value, part) => (value as Record<string, unknown> | null | undefined)?.[part], row),
  )

/**
 * The fields that make up the title of a function's records. The first kind of approval speaks for all of them, so
 * all functions are needed.
 */
export function titleFields(
  item: RelationMenuItem,
  all: readonly RelationMenuItem[],
  titles: readonly RelationTitle[],
): readonly string[] {
  const isApproval = ({ relatedFunctionsType }: RelationMenuItem) => relatedFunctionsType === 'oa'
  const speaker = isApproval(item) ? all.find(isApproval) : item
  return titles.find(({ menuId }) => menuId === speaker?.id)?.columnList ?? []
}

export const modelOf = ({ component }: RelationMenuItem) => /[?&]modelId=([^&]*)/.exec(component)?.[1] ?? ''

/** The link of a task to a row that was ticked in a function's list. */
export function linkTo(
  row: LinkableRow,
  item: RelationMenuItem,
  fields: readonly string[],
): RelatedFunctionLink {
  const isApproval = item.relatedFunctionsType === 'oa'
  const value = (name: string) => read(row, name)
  const id = value(isApproval ? 'examineId' : 'id')
  return {
    menuId: value(isApproval ? 'examineRecordId' : 'id'),
    type: isApproval ? 'oa' : 'erp',
    recordTitle: fields.map(value).filter(Boolean).join(' - ') || item.title,
    examineName: item.title,
    examineRecordType: isApproval ? '0' : '1',
    mainId: id,
    examineId: id,
    formId: isApproval ? '' : modelOf(item),
    recordId: isApproval ? id : value('f_id'),
    flowId: isApproval ? id : value('flowId'),
  }
}
