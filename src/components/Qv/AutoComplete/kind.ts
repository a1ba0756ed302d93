import type { Kind } from '../kinds'

const QvAutoComplete = () => import('./index.vue')

export default {
  autoComplete: { form: QvAutoComplete, cell: QvAutoComplete, search: QvAutoComplete },
} satisfies Record<string, Kind>
