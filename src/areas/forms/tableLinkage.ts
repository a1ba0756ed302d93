import type { Parameter, TableSource } from '@/utils/api/formConf'
import type { Row } from '@/utils/api/forms'
import type { Profile } from './defaults'
import { sameId, type Values } from './fields'

/** What the page gets on which rows are taken from elsewhere. Its parameters are filled from the form. */
export interface TableLinkage {
  actionConfig: TableSource
  /** Records that the table has already, by the column that tells them apart. */
  present: unknown[]
}

export const isInterface = ({ dataSource }: TableSource) => dataSource === 'dynamic'

/** Records of a model have texts, with the stored values beside them. */
const valueIn = (source: TableSource, row: Row, name: unknown) =>
  row[isInterface(source) ? String(name) : `${name}_qvId`]

/** Makes a row of the table out of a record. */
export const rowFrom = (source: TableSource, row: Row): Values =>
  Object.fromEntries(
    (source.relationOptions ?? []).map(({ field, type, value }) => [
      field,
      type === 1 ? valueIn(source, row, value) : value,
    ]),
  )

/** Whether the table has a record already. */
export function isPresent({ actionConfig: source, present }: TableLinkage, row: Row): boolean {
  const { formStorage = '', relationOptions = [] } = source
  if (!relationOptions.some(({ field }) => field === formStorage)) return false
  const own = rowFrom(source, row)[formStorage]
  return present.some((id) => sameId(id, own))
}

/** Some parameters are about the person who asks, and when. */
export function ofPerson(parameter: Parameter, me: Profile): Parameter {
  const known: Record<string, unknown> = {
    createUser: me.userId,
    createTime: Date.now(),
    currOrganize: me.organizeId,
    currPosition: me.positionIds?.[0]?.id,
  }
  const { qvKey = '' } = parameter
  return qvKey in known ? { ...parameter, defaultValue: known[qvKey] ?? '' } : parameter
}
