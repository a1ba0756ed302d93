import type { Kind } from '../kinds'
import QvEditor from './index.vue'

export default {
  editor: { untitled: true, group: true, form: QvEditor, detail: QvEditor },
} satisfies Record<string, Kind>
