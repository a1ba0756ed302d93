import NumberText from '../InputNumber/NumberText.vue'
import QvNumberRange from '../InputNumber/QvNumberRange.vue'
import type { Kind } from '../kinds'
import QvCalculate from './index.vue'

export default {
  calculate: {
    form: QvCalculate,
    cell: QvCalculate,
    search: QvNumberRange,
    detail: NumberText,
    list: NumberText,
  },
  dateCalculate: { form: QvCalculate, cell: QvCalculate },
} satisfies Record<string, Kind>
