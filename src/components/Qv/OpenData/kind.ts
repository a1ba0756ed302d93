import type { Kind } from '../kinds'

const QvDateRange = () => import('../DatePicker/QvDateRange.vue')
const QvDirectory = () => import('../Directory/index.vue')
const QvInput = () => import('../Input/index.vue')
const QvUserSelect = () => import('../UserSelect/index.vue')
const QvOpenData = () => import('./index.vue')

const filledIn: Kind = { holds: 'system', form: QvOpenData, cell: QvOpenData }

export default {
  createUser: { ...filledIn, search: QvUserSelect },
  modifyUser: { ...filledIn, search: QvUserSelect },
  createTime: { ...filledIn, isMoment: true, search: QvDateRange },
  modifyTime: { ...filledIn, isMoment: true, search: QvDateRange },
  currOrganize: { ...filledIn, search: QvDirectory },
  currDept: { ...filledIn, search: QvDirectory },
  currPosition: { ...filledIn, search: QvDirectory },
  billRule: { ...filledIn, searched: 'typed', search: QvInput },
} satisfies Record<string, Kind>
