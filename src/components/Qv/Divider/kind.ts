import type { Kind } from '../kinds'

const QvDivider = () => import('./index.vue')

export default {
  divider: { bare: true, form: QvDivider, detail: QvDivider },
} satisfies Record<string, Kind>
