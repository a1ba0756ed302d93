import type { Kind } from '../kinds'

const QvDatePicker = () => import('./index.vue')
const QvDateRange = () => import('./QvDateRange.vue')

const moment: Kind = {
  searched: 'list',
  isMoment: true,
  form: QvDatePicker,
  cell: QvDatePicker,
  search: QvDateRange,
}

export default { datePicker: moment, timePicker: moment } satisfies Record<string, Kind>
