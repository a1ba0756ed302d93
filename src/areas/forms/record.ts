import { useFresh } from '@/composables/fresh'
import { toast } from '@/platform/feedback'
import { closePage, usePage } from '@/platform/pages'
import { refresh } from '@/services/records'
import type { FormConf } from '@/utils/api/formConf'
import { getDataChange } from '@/utils/api/forms'
import { getForm } from './conf'
import { asSeen, type Values } from './fields'
import { replay } from './scripts/replay'

/** A record with its form; its values are in words. */
export interface ReadRecord {
  conf: FormConf
  values: Values
}

/** Answers with nothing when there is no such form. */
export async function readRecord(modelId: string, id: string): Promise<ReadRecord | undefined> {
  const [form, stored] = await Promise.all([
    getForm(modelId, 'detail'),
    id ? getDataChange(modelId, id) : undefined,
  ])
  return form && { conf: form.conf, values: { ...JSON.parse(stored?.data?.data || '{}'), id } }
}

/**
 * A record to read, with its form; `DetailParser` shows it. `row` is one that only a list has. The page closes when there is
 * no such form.
 */
export function useRecord(modelId: string, id: string, row?: Values) {
  const page = usePage()
  const record = useFresh(async () => {
    const found = await readRecord(modelId, row ? '' : id)
    if (found) {
      const { conf } = found
      const values = row ?? found.values
      return { conf: asSeen(conf, await replay(conf, values, true)), values }
    }
    toast('暂无此页面')
    closePage(page)
  })
  refresh.on(record.reload)
  return record
}
