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

export default {
  datePicker: { ...moment, holds: 'number' },
  timePicker: { ...moment, holds: 'line' },
} satisfies Record<string, Kind>
