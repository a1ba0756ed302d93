import type { Kind } from '../kinds'
import QvBarcode from './index.vue'

export default {
  barcode: { form: QvBarcode, detail: QvBarcode },
} satisfies Record<string, Kind>
