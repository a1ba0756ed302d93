import type { Kind } from '../kinds'

const QvBarcode = () => import('./index.vue')

export default {
  barcode: { form: QvBarcode, detail: QvBarcode },
} satisfies Record<string, Kind>
