import type { Kind } from '../kinds'

const QvGroupTitle = () => import('./index.vue')

export default {
  groupTitle: { bare: true, form: QvGroupTitle, detail: QvGroupTitle },
} satisfies Record<string, Kind>
