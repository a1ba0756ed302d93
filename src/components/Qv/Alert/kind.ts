import type { Kind } from '../kinds'

const QvAlert = () => import('./index.vue')

export default {
  alert: { holds: 'nothing', untitled: true, form: QvAlert, detail: QvAlert },
} satisfies Record<string, Kind>
