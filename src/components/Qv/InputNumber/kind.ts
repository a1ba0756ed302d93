import type { Kind } from '../kinds'

const QvInputNumber = () => import('./index.vue')
const NumberText = () => import('./NumberText.vue')
const QvNumberRange = () => import('./QvNumberRange.vue')

export default {
  inputNumber: {
    holds: 'number',
    searched: 'list',
    form: QvInputNumber,
    cell: QvInputNumber,
    search: QvNumberRange,
    detail: NumberText,
    list: NumberText,
  },
} satisfies Record<string, Kind>
