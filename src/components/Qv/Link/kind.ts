import QvInput from '../Input/index.vue'
import type { Kind } from '../kinds'
import QvLink from './index.vue'

export default {
  link: { untitled: true, form: QvLink, detail: QvLink, search: QvInput },
} satisfies Record<string, Kind>
