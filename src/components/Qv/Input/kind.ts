import type { Kind } from '../kinds'

const MaskedText = () => import('./MaskedText.vue')
const QvInput = () => import('./index.vue')

export default {
  input: {
    holds: 'line',
    searched: 'typed',
    form: QvInput,
    cell: QvInput,
    search: QvInput,
    detail: MaskedText,
    list: MaskedText,
  },
} satisfies Record<string, Kind>
