import type { Kind } from '../kinds'

const QvCascader = () => import('./index.vue')

export default {
  cascader: {
    emptyList: true,
    hasOptions: true,
    searched: 'list',
    form: QvCascader,
    cell: QvCascader,
    search: QvCascader,
  },
} satisfies Record<string, Kind>
