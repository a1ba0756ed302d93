import QvInput from '../Input/index.vue'
import type { Kind } from '../kinds'
import QvTextarea from './index.vue'

export default {
  textarea: { form: QvTextarea, cell: QvTextarea, search: QvInput },
} satisfies Record<string, Kind>
