import type { Kind } from '../kinds'

const QvNumberRange = () => import('../InputNumber/QvNumberRange.vue')
const QvSlider = () => import('./index.vue')

export default {
  slider: {
    holds: 'number',
    group: true,
    form: QvSlider,
    cell: QvSlider,
    search: QvNumberRange,
    detail: QvSlider,
    list: QvSlider,
  },
} satisfies Record<string, Kind>
