import type { Kind } from '../kinds'
import QvTreeSelect from './index.vue'

export default {
  treeSelect: { form: QvTreeSelect, cell: QvTreeSelect, search: QvTreeSelect },
} satisfies Record<string, Kind>
