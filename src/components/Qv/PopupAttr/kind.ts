import type { Kind } from '../kinds'

const QvPopupAttr = () => import('./index.vue')

const column: Kind = { form: QvPopupAttr, cell: QvPopupAttr }

export default { popupAttr: column, relationFormAttr: column } satisfies Record<string, Kind>
