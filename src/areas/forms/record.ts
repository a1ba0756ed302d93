import { useLatest } from '@/composables/latest'
import { toast } from '@/platform/feedback'
import { closePage, usePage } from '@/platform/pages'
import { refresh } from '@/services/records'
import { getDataChange } from '@/utils/api/forms'
import { getForm } from './conf'
import type { Values } from './fields'

/** A record to read, with its form; `DetailParser` shows it. The page closes when there is no such form. */
export function useRecord(modelId: string, id: string) {
  const page = usePage()
  const record = useLatest(async () => {
    const [form, changed] = await Promise.all([
      getForm(modelId, 'detail'),
      id ? getDataChange(modelId, id) : undefined,
    ])
    if (!form) {
      toast('暂无此页面')
      closePage(page)
      return
    }
    const values: Values = { ...JSON.parse(changed?.data?.data || '{}'), id }
    return { conf: form.conf, values }
  })
  refresh.on(record.reload)
  return record
}
