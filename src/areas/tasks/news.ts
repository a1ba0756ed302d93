import { watch } from 'vue'
import { usePlanStore } from '@/store/modules/plan'
import { debounce } from '@/functions/debounce'

/** The socket was away for a while: what came meanwhile was missed. */
export function onMissed(handler: () => unknown) {
  const plan = usePlanStore()
  watch(
    () => plan.wsOpenNum,
    (times) => times > 1 && handler(),
  )
}

/** Tasks have changed, so a list may lack some or have too many. Several changes at a time count once. */
export function onTaskNews(handler: () => unknown) {
  const plan = usePlanStore()
  const tell = debounce(() => void handler(), 300)
  watch(() => plan.isUpdate, tell)
  onMissed(tell)
}
