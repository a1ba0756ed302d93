import type { Kind } from '../kinds'
import QvPopupSelect from './index.vue'

const rows: Kind = { form: QvPopupSelect, cell: QvPopupSelect, detail: QvPopupSelect }

export default {
  popupSelect: rows,
  popupTableSelect: { form: QvPopupSelect, cell: QvPopupSelect },
  relationForm: { ...rows, list: QvPopupSelect },
} satisfies Record<string, Kind>
