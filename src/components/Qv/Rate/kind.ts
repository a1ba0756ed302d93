import type { Kind } from '../kinds'

const QvNumberRange = () => import('../InputNumber/QvNumberRange.vue')
const QvRate = () => import('./index.vue')

export default {
  rate: { group: true, form: QvRate, cell: QvRate, search: QvNumberRange, detail: QvRate, list: QvRate },
} satisfies Record<string, Kind>
