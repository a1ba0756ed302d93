import type { Kind } from '../kinds'
import QvSelect from './index.vue'

export default {
  select: { form: QvSelect, cell: QvSelect, search: QvSelect },
} satisfies Record<string, Kind>
