import type { Kind } from '../kinds'

const QvButton = () => import('./index.vue')

export default {
  button: { holds: 'nothing', untitled: true, form: QvButton, detail: QvButton },
} satisfies Record<string, Kind>
