import { onScopeDispose, watch } from 'vue'
import { globalData } from '@/globalData'
import { openOverlay } from '@/platform/overlay'

/** Offers a newer version of the app as soon as one is known. It has to be answered, not tapped away. */
export function useUpdateOffer() {
  let close = () => {}
  watch(
    () => globalData.appVersion,
    async (offered) => {
      if (!offered) return
      const { default: UpdatePopup } = await import('./UpdatePopup.vue')
      close = openOverlay(UpdatePopup, {}, () => true).close
    },
    { immediate: true },
  )
  onScopeDispose(() => close())
}
