import type { Kind } from '../kinds'
import QvButton from './index.vue'

export default {
  button: { untitled: true, form: QvButton, detail: QvButton },
} satisfies Record<string, Kind>
