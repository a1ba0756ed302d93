import type { Kind } from '../kinds'
import QvDatePicker from './index.vue'
import QvDateRange from './QvDateRange.vue'

const moment: Kind = { form: QvDatePicker, cell: QvDatePicker, search: QvDateRange }

export default { datePicker: moment, timePicker: moment } satisfies Record<string, Kind>
