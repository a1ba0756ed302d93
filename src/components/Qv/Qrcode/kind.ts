import type { Kind } from '../kinds'
import QvQrcode from './index.vue'

export default {
  qrcode: { form: QvQrcode, detail: QvQrcode },
} satisfies Record<string, Kind>
