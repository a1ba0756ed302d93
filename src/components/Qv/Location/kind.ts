import type { Kind } from '../kinds'

const QvInput = () => import('../Input/index.vue')
const QvLocation = () => import('./index.vue')

export default {
  location: {
    group: true,
    searched: 'typed',
    form: QvLocation,
    cell: QvLocation,
    search: QvInput,
    detail: QvLocation,
    list: QvLocation,
  },
} satisfies Record<string, Kind>
