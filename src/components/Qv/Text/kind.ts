import QvInput from '../Input/index.vue'
import type { Kind } from '../kinds'
import QvText from './index.vue'

export default {
  text: { bare: true, form: QvText, detail: QvText, search: QvInput },
} satisfies Record<string, Kind>
