import type { Kind } from '../kinds'

const QvSelect = () => import('../Select/index.vue')
const QvRadio = () => import('./index.vue')

export default {
  radio: { group: true, form: QvRadio, search: QvSelect },
  checkbox: { group: true, form: QvRadio, search: QvSelect },
} satisfies Record<string, Kind>
