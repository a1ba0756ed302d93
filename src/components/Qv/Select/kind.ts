import type { Kind } from '../kinds'

const QvSelect = () => import('./index.vue')

export default {
  select: { emptyList: 'several', hasOptions: true, form: QvSelect, cell: QvSelect, search: QvSelect },
} satisfies Record<string, Kind>
