import { onScopeDispose, shallowRef, watch, type ShallowRef } from 'vue'
import { lockScroll, onBack, usePage } from '@/platform/pages'
import { restTaps } from '@/platform/taps'

/**
 * Whether a popup of the page is open, for its `v-model:show`. Going back closes it, and the page under it keeps
 * still.
 */
export function usePopup(): ShallowRef<boolean> {
  const page = usePage()
  const shown = shallowRef(false)
  let release = () => {}
  watch(shown, (open) => {
    restTaps()
    release()
    if (open) release = lockScroll(page)
  })
  onScopeDispose(() => release())
  onBack(() => {
    const open = shown.value
    shown.value = false
    return open
  })
  return shown
}
