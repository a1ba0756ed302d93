import type { Kind } from '../kinds'

const QvInput = () => import('../Input/index.vue')
const QvLink = () => import('./index.vue')

export default {
  link: {
    holds: 'nothing',
    searched: 'typed',
    untitled: true,
    form: QvLink,
    detail: QvLink,
    search: QvInput,
  },
} satisfies Record<string, Kind>
