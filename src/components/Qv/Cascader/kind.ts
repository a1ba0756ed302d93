import type { Kind } from '../kinds'
import QvCascader from './index.vue'

export default {
  cascader: { form: QvCascader, cell: QvCascader, search: QvCascader },
} satisfies Record<string, Kind>
