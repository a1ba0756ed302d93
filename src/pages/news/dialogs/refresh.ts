import { onScopeDispose, shallowRef } from 'vue'
import { onHide, onShow } from '@/platform/pages'
import { usePlanStore } from '@/store/modules/plan'

/** Brings the conversations up to date whenever the tab shows. Gives why they can't be shown, and a way to retry. */
export function useRefresh() {
  const plan = usePlanStore()
  /** Why nobody is known to the plan server. */
  const unknown = shallowRef<unknown>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let pause = 0

  async function learnPerson() {
    try {
      await plan.getUserInfo()
      unknown.value = undefined
    } catch (failure) {
      unknown.value = failure
    }
  }

  onShow(() => {
    void plan.websocketConnection()
    void learnPerson()
    // One that runs already will do as well; a failure is in the store.
    timer = setTimeout(() => plan.getDialogAuto().catch(() => undefined), pause)
    pause = 1000
  })
  const stop = () => clearTimeout(timer)
  onHide(stop)
  onScopeDispose(stop)

  return {
    failure: () => plan.dialogsFailure ?? unknown.value,
    async retry() {
      unknown.value = undefined
      await learnPerson()
      await plan.getDialogAuto().catch(() => undefined)
    },
  }
}
