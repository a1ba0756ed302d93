import { useFresh } from '@/composables/fresh'
import { toast } from '@/platform/feedback'
import { closePage, usePage } from '@/platform/pages'
import { refresh } from '@/services/records'
import { getDataChange } from '@/utils/api/forms'
import { getForm } from './conf'
import type { Values } from './fields'

/** A record as people read it. */
export async function recordWords(modelId: string, id: string): Promise<Values> {
  const { data } = await getDataChange(modelId, id)
  return { ...JSON.parse(data?.data || '{}'), id }
}

/** A record to read, with its form; `DetailParser` shows it. The page closes when there is no such form. */
export function useRecord(modelId: string, id: string) {
  const page = usePage()
  const record = useFresh(async () => {
    const [form, values] = await Promise.all([
      getForm(modelId, 'detail'),
      id ? recordWords(modelId, id) : ({ id } as Values),
    ])
    if (!form) {
      toast('暂无此页面')
      closePage(page)
      return
    }
    return { conf: form.conf, values }
  })
  refresh.on(record.reload)
  return record
}
