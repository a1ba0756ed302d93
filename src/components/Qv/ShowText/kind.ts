import type { Kind } from '../kinds'
import QvShowText from './index.vue'

export default {
  ShowText: { form: QvShowText, detail: QvShowText },
} satisfies Record<string, Kind>
