import type { Kind } from '../kinds'
import MaskedText from './MaskedText.vue'
import QvInput from './index.vue'

export default {
  input: { form: QvInput, cell: QvInput, search: QvInput, detail: MaskedText, list: MaskedText },
} satisfies Record<string, Kind>
