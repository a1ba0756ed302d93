import { defineAsyncComponent, h, type FunctionalComponent } from 'vue'
import Layer from '@/platform/feedback/Layer.vue'
import { openOverlay } from '@/platform/overlay'

/** Most people never see the card, so no page waits for it. */
const NoticeCard = defineAsyncComponent(() => import('./index.vue'))

interface Options {
  /** Asks for a login instead of a verification. */
  name?: boolean
  /** Offers to put it off. */
  isba?: boolean
}

const Notice: FunctionalComponent<Options, { close: () => void }> = (options, { emit }) => {
  const close = () => emit('close')
  return h(
    Layer,
    { place: 'middle', label: options.name ? '请先登录' : '请先实名认证', onOutside: close },
    () => h(NoticeCard, { ...options, onCloseNa: close }),
  )
}
Notice.props = ['name', 'isba']
Notice.emits = ['close']

/** Lays the notice card over the page that needs a login or a passed real-name verification. */
export const openNotice = (options: Options = {}): Promise<void> =>
  openOverlay<void>(Notice, { ...options }).result
