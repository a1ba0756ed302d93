import type { Kind } from '../kinds'
import QvAlert from './index.vue'

export default {
  alert: { form: QvAlert, detail: QvAlert },
} satisfies Record<string, Kind>
