import type { Kind } from '../kinds'

const QvBarcode = () => import('./index.vue')

export default {
  barcode: { holds: 'nothing', form: QvBarcode, detail: QvBarcode },
} satisfies Record<string, Kind>
