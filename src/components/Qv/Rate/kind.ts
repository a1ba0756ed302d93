import QvNumberRange from '../InputNumber/QvNumberRange.vue'
import type { Kind } from '../kinds'
import QvRate from './index.vue'

export default {
  rate: { group: true, form: QvRate, cell: QvRate, search: QvNumberRange, detail: QvRate, list: QvRate },
} satisfies Record<string, Kind>
