import { openLater } from '@/platform/overlay'

let shown: Promise<void> | undefined

/**
 * Lays the notice card over the page that needs a login (`login`) or a passed real-name verification. It stands there
 * once, however often it is asked for. Most people never see it, so no page waits for its code.
 */
export const openNotice = (options: { login?: boolean } = {}): Promise<void> =>
  (shown ??= openLater<void>(() => import('./Notice.vue'), options).finally(() => (shown = undefined)))
