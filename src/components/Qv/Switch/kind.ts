import type { Kind } from '../kinds'
import QvSwitch from './index.vue'

export default {
  switch: { form: QvSwitch, cell: QvSwitch },
} satisfies Record<string, Kind>
