import type { Kind } from '../kinds'

const QvInput = () => import('../Input/index.vue')
const QvTextarea = () => import('./index.vue')

export default {
  textarea: { holds: 'text', searched: 'typed', form: QvTextarea, cell: QvTextarea, search: QvInput },
} satisfies Record<string, Kind>
