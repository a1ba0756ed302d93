import type { Kind } from '../kinds'

const QvButton = () => import('./index.vue')

export default {
  button: { untitled: true, form: QvButton, detail: QvButton },
} satisfies Record<string, Kind>
