import type { Kind } from '../kinds'

const QvInput = () => import('../Input/index.vue')
const QvText = () => import('./index.vue')

export default {
  text: { holds: 'nothing', searched: 'typed', bare: true, form: QvText, detail: QvText, search: QvInput },
} satisfies Record<string, Kind>
