import type { Kind } from '../kinds'

const QvPopupSelect = () => import('./index.vue')

const rows: Kind = {
  form: QvPopupSelect,
  cell: QvPopupSelect,
  detail: QvPopupSelect,
  list: QvPopupSelect,
}

export default { relationForm: rows, popupSelect: rows, popupTableSelect: rows } satisfies Record<
  string,
  Kind
>
