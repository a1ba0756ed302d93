import { topic } from '@/platform/events'
import { push } from '@/platform/pages'
import { base64 } from '@/utils/qv'

/** What the pages of a record are told, as JSON in Base64. */
export interface RecordPageParams {
  modelId: string
  /** None for a new record. */
  id?: string
  /** "btn_edit" where the record may be changed; a form without either button only shows. */
  btnType?: 'btn_edit' | 'btn_add'
  /** A `FormPermission` as JSON in an address. */
  currentMenu?: string
  /** What buttons are called. */
  labelS?: { btn_edit?: string }
  enableEdit?: boolean
  /** 1 passed, 2 refused, 3 under review, 4 withdrawn. */
  flowState?: number | string
  /** The approval that the record runs through. */
  examineRecordId?: string
  isPreview?: string | boolean
  noShowBtn?: number
}

/** Which fields somebody may see in the forms of a menu entry. */
export interface FormPermission {
  formList: { enCode: string }[]
  useFormPermission: boolean
  menuId: string
}

/** The `config` of a record's page, for those who keep it. */
const recordConfig = (params: RecordPageParams) => base64.encode(JSON.stringify(params), false)

/** Opens a record to read, or its form. */
export const openRecord = (page: 'detail' | 'form', params: RecordPageParams) =>
  push(`/pages/apply/dynamicModel/${page}`, { config: recordConfig(params) })

/** Reads the `config` of a record's page; none when it is damaged. */
export function readRecordConfig(
  config = '',
): (RecordPageParams & { permission?: FormPermission }) | undefined {
  try {
    const params = JSON.parse(base64.decode(config)) as RecordPageParams
    const menu = params.currentMenu && (JSON.parse(decodeURIComponent(params.currentMenu)) as FormPermission)
    return { ...params, permission: menu || undefined }
  } catch {
    return undefined
  }
}

/** Flags come as they are, or as 1. */
export const isPreview = ({ isPreview }: { isPreview?: unknown }) => ['true', '1'].includes(String(isPreview))

/** A record was saved: lists and pages that show it ask again. */
export const refresh = topic('refresh')
