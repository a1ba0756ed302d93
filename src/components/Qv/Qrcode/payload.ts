import type { FormField } from '@/utils/api/formConf'
import type { KindProps } from '../kinds'

/** What a code says: a fixed text, the value of another field, or which record it stands in. Empty: there is none. */
export function payloadOf({ field, around, mode }: KindProps): string {
  const { dataType = 'static', staticText = '', relationField = '' }: FormField = field
  if (dataType === 'static') return staticText
  if (dataType === 'relation') {
    // A record that is read has the ids of its choices beside their names.
    const id = mode === 'detail' ? around.values[`${relationField}_id`] : undefined
    return String(id ?? around.values[relationField] ?? '')
  }
  const { id, modelId, type } = around.record ?? {}
  if (!id || !modelId || field.__config__.qvKey !== 'qrcode') return ''
  return JSON.stringify({ t: 'DFD', id, mid: modelId, mt: type, fid: '', pid: '', ftid: '' })
}
