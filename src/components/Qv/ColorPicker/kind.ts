import type { Kind } from '../kinds'
import QvColorPicker from './index.vue'

export default {
  colorPicker: { form: QvColorPicker, detail: QvColorPicker },
} satisfies Record<string, Kind>
