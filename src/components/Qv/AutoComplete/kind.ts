import type { Kind } from '../kinds'
import QvAutoComplete from './index.vue'

export default {
  autoComplete: { form: QvAutoComplete, cell: QvAutoComplete, search: QvAutoComplete },
} satisfies Record<string, Kind>
