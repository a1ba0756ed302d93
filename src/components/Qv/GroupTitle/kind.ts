import type { Kind } from '../kinds'
import QvGroupTitle from './index.vue'

export default {
  groupTitle: { bare: true, form: QvGroupTitle, detail: QvGroupTitle },
} satisfies Record<string, Kind>
