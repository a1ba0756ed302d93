import type { Kind } from '../kinds'

const QvSignature = () => import('../Signature/index.vue')
const QvSign = () => import('./index.vue')

export default {
  sign: { group: true, form: QvSign, cell: QvSign, detail: QvSign, list: QvSign },
  signature: {
    group: true,
    form: QvSignature,
    cell: QvSignature,
    detail: QvSignature,
    list: QvSignature,
  },
} satisfies Record<string, Kind>
