import { onScopeDispose } from 'vue'
import { onHide, onShow } from '@/platform/pages'
import { usePlanStore } from '@/store/modules/plan'

/** Brings the conversations up to date whenever the tab shows. Gives the way to try again. */
export function useRefresh() {
  const plan = usePlanStore()
  let timer: ReturnType<typeof setTimeout> | undefined
  let pause = 0

  // One that runs already will do as well. The store tells why it failed.
  const learnPerson = () => plan.getUserInfo().catch(() => undefined)
  const sync = () => plan.getDialogAuto().catch(() => undefined)

  onShow(() => {
    void plan.websocketConnection()
    void learnPerson()
    timer = setTimeout(sync, pause)
    pause = 1000
  })
  const stop = () => clearTimeout(timer)
  onHide(stop)
  onScopeDispose(stop)

  return async function retry() {
    plan.dialogsFailure = undefined
    await learnPerson()
    await sync()
  }
}
