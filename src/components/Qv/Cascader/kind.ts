import type { Kind } from '../kinds'

const QvCascader = () => import('./index.vue')

export default {
  cascader: { form: QvCascader, cell: QvCascader, search: QvCascader },
} satisfies Record<string, Kind>
