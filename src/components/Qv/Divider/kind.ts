import type { Kind } from '../kinds'
import QvDivider from './index.vue'

export default {
  divider: { bare: true, form: QvDivider, detail: QvDivider },
} satisfies Record<string, Kind>
