import type { Kind } from '../kinds'

const QvShowText = () => import('./index.vue')

export default {
  ShowText: { holds: 'nothing', form: QvShowText, detail: QvShowText },
} satisfies Record<string, Kind>
