import type { Kind } from '../kinds'

const QvPopupSelect = () => import('./index.vue')

const row: Kind = {
  form: QvPopupSelect,
  cell: QvPopupSelect,
  detail: QvPopupSelect,
  list: QvPopupSelect,
}

const rows: Kind = { ...row, emptyList: 'several' }

export default { relationForm: row, popupSelect: rows, popupTableSelect: rows } satisfies Record<string, Kind>
