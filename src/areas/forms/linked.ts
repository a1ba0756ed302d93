import { getDataChange, getDataInterfaceDataInfoByIds, type Row } from '@/utils/api/forms'
import type { FormField, Parameter } from '@/utils/api/formConf'
import { listOf, sameId } from './fields'

/** What a field that points to other data shows: its text, and the record whose columns other fields show. */
interface Linked {
  text: string
  record?: Row
}

const column = (row: Row | undefined, name = '') => String(row?.[name] ?? '')

/** Looks up what a value stands for. Nothing comes where the design names no source. */
export async function lookUp(
  { __config__: { qvKey }, modelId, interfaceId, relationField = '', propsValue = '', multiple }: FormField,
  value: unknown,
  paramList: Parameter[],
): Promise<Linked | undefined> {
  if (qvKey === 'relationForm') {
    const { data } = modelId ? await getDataChange(modelId, String(value)) : { data: null }
    if (!data?.data) return undefined
    const record = JSON.parse(data.data) as Row
    return { record, text: column(record, relationField) }
  }
  if (!interfaceId) return undefined
  const ids = listOf(value)
  const { data } = await getDataInterfaceDataInfoByIds(interfaceId, {
    ids,
    interfaceId,
    propsValue,
    relationField,
    paramList,
  })
  const rows = data ?? []
  if (!multiple) return { record: rows[0] ?? {}, text: column(rows[0], relationField) }
  const found = rows.filter((row) => ids.some((id) => sameId(id, row[propsValue])))
  return {
    text: found
      .map((row) => column(row, relationField))
      .filter(Boolean)
      .join(),
  }
}
