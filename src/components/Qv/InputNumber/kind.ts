import type { Kind } from '../kinds'
import QvInputNumber from './index.vue'
import NumberText from './NumberText.vue'
import QvNumberRange from './QvNumberRange.vue'

export default {
  inputNumber: {
    form: QvInputNumber,
    cell: QvInputNumber,
    search: QvNumberRange,
    detail: NumberText,
    list: NumberText,
  },
} satisfies Record<string, Kind>
