import type { Kind } from '../kinds'
import QvSelect from '../Select/index.vue'
import QvRadio from './index.vue'

export default {
  radio: { group: true, form: QvRadio, search: QvSelect },
  checkbox: { group: true, form: QvRadio, search: QvSelect },
} satisfies Record<string, Kind>
