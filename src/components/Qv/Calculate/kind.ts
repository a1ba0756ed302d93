import type { Kind } from '../kinds'

const NumberText = () => import('../InputNumber/NumberText.vue')
const QvNumberRange = () => import('../InputNumber/QvNumberRange.vue')
const QvCalculate = () => import('./index.vue')

export default {
  calculate: {
    searched: 'list',
    form: QvCalculate,
    cell: QvCalculate,
    search: QvNumberRange,
    detail: NumberText,
    list: NumberText,
  },
  dateCalculate: { form: QvCalculate, cell: QvCalculate },
} satisfies Record<string, Kind>
