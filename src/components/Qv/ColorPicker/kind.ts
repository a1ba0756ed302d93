import type { Kind } from '../kinds'

const QvColorPicker = () => import('./index.vue')

export default {
  colorPicker: { form: QvColorPicker, detail: QvColorPicker },
} satisfies Record<string, Kind>
