import type { Kind } from '../kinds'
import QvAlert from './index.vue'

export default {
  alert: { untitled: true, form: QvAlert, detail: QvAlert },
} satisfies Record<string, Kind>
