import type { Kind } from '../kinds'

const QvSelect = () => import('../Select/index.vue')
const QvRadio = () => import('./index.vue')

export default {
  radio: { hasOptions: true, group: true, form: QvRadio, search: QvSelect },
  checkbox: {
    holds: 'list',
    emptyList: true,
    hasOptions: true,
    group: true,
    form: QvRadio,
    search: QvSelect,
  },
} satisfies Record<string, Kind>
