import QvInput from '../Input/index.vue'
import type { Kind } from '../kinds'
import QvLocation from './index.vue'

export default {
  location: {
    group: true,
    form: QvLocation,
    cell: QvLocation,
    search: QvInput,
    detail: QvLocation,
    list: QvLocation,
  },
} satisfies Record<string, Kind>
