import type { Kind } from '../kinds'

const QvAutoComplete = () => import('./index.vue')

export default {
  autoComplete: { holds: 'line', form: QvAutoComplete, cell: QvAutoComplete, search: QvAutoComplete },
} satisfies Record<string, Kind>
