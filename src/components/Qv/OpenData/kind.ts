import QvDateRange from '../DatePicker/QvDateRange.vue'
import QvDirectory from '../Directory/index.vue'
import QvInput from '../Input/index.vue'
import type { Kind } from '../kinds'
import QvUserSelect from '../UserSelect/index.vue'
import QvOpenData from './index.vue'

const filledIn: Kind = { form: QvOpenData, cell: QvOpenData }

export default {
  createUser: { ...filledIn, search: QvUserSelect },
  modifyUser: { ...filledIn, search: QvUserSelect },
  createTime: { ...filledIn, search: QvDateRange },
  modifyTime: { ...filledIn, search: QvDateRange },
  currOrganize: { ...filledIn, search: QvDirectory },
  currDept: { ...filledIn, search: QvDirectory },
  currPosition: { ...filledIn, search: QvDirectory },
  billRule: { ...filledIn, search: QvInput },
} satisfies Record<string, Kind>
