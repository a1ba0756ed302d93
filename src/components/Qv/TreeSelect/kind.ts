import type { Kind } from '../kinds'

const QvTreeSelect = () => import('./index.vue')

export default {
  treeSelect: {
    emptyList: 'several',
    hasOptions: true,
    form: QvTreeSelect,
    cell: QvTreeSelect,
    search: QvTreeSelect,
  },
} satisfies Record<string, Kind>
