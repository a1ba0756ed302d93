import type { Kind } from '../kinds'

const QvShowText = () => import('./index.vue')

export default {
  ShowText: { form: QvShowText, detail: QvShowText },
} satisfies Record<string, Kind>
