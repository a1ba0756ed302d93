import type { Kind } from '../kinds'

const QvQrcode = () => import('./index.vue')

export default {
  qrcode: { holds: 'nothing', form: QvQrcode, detail: QvQrcode },
} satisfies Record<string, Kind>
