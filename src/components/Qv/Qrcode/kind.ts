import type { Kind } from '../kinds'

const QvQrcode = () => import('./index.vue')

export default {
  qrcode: { form: QvQrcode, detail: QvQrcode },
} satisfies Record<string, Kind>
