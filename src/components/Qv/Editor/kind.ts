import type { Kind } from '../kinds'

const QvEditor = () => import('./index.vue')

export default {
  editor: { holds: 'text', untitled: true, group: true, form: QvEditor, detail: QvEditor },
} satisfies Record<string, Kind>
