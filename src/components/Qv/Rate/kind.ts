import type { Kind } from '../kinds'

const QvNumberRange = () => import('../InputNumber/QvNumberRange.vue')
const QvRate = () => import('./index.vue')

export default {
  rate: {
    holds: 'number',
    group: true,
    form: QvRate,
    cell: QvRate,
    search: QvNumberRange,
    detail: QvRate,
    list: QvRate,
  },
} satisfies Record<string, Kind>
