import type { Parameter, PickColumn } from '@/utils/api/formConf'
import type { Row } from '@/utils/api/forms'

/** What `/pages/apply/popSelect/index` is asked for, as `data` of its query. */
export interface PopSelectParams {
  /** Rows of a data interface, or records of another model. */
  type: 'popup' | 'relation'
  /** The id of the data interface or of the model. */
  modelId: string
  columnOptions: readonly PickColumn[]
  relationField: string
  /** The column whose value is kept. Of records it is the `id`. */
  propsValue: string
  hasPage: boolean
  pageSize: number
  popupTitle: string
  /** What is chosen already. */
  id: readonly unknown[]
  paramList?: readonly Parameter[]
  multiple?: boolean
}

/** What it answers: what the field keeps of each choice, and the rows that were picked this time. */
export interface PickedRows {
  ids: readonly unknown[]
  rows: readonly Row[]
}
