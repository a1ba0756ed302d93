import QvNumberRange from '../InputNumber/QvNumberRange.vue'
import type { Kind } from '../kinds'
import QvSlider from './index.vue'

export default {
  slider: {
    group: true,
    form: QvSlider,
    cell: QvSlider,
    search: QvNumberRange,
    detail: QvSlider,
    list: QvSlider,
  },
} satisfies Record<string, Kind>
