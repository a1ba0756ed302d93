import { path, post, read } from '../request'
import type { AuditRequest, ExaminePage, ExamineUser, FlowPreview } from './approvals'
import type { OaFileRecord } from './officeFiles'

/** A kind of approval that the office offers. */
export interface ExamineCategory {
  examineId: string
  examineName: string
  /** The icon's class and the tile's colour, with a comma between them. */
  examineIcon?: string
}

/** A field of an approval's form, as the office designed it. `formType` tells its kind and the shape of its value. */
export interface WkFormField {
  fieldId: string | number
  fieldName: string
  name: string
  formType: string
  type?: unknown
  fieldType?: unknown
  value?: unknown
  defaultValue?: unknown
  /** The options: texts, or records. */
  setting?: unknown[] | null
  /** 1: it must be filled in. */
  isNull?: number | string | null
  disabled?: boolean | number | null
  show?: boolean | number | null
  maxlength?: number | string | null
  /** Of numbers the most decimals; of others a code for what they hold. */
  precisions?: number | string | null
  minNumRestrict?: number | string | null
  maxNumRestrict?: number | string | null
  /** 1: the server numbers it. */
  autoGeneNumber?: number | string | null
  /** Of a table: what its button for another row says. */
  remark?: string | null
}

export interface ExamineInfo {
  examineStatus: number
  categoryTitle: string
  categoryId: string
  examineRecordId: string
  createUser: ExamineUser | null
  createTime: string
  batchId?: string | null
  /** Pictures, and other files. */
  img?: OaFileRecord[] | null
  file?: OaFileRecord[] | null
  examineTravelList?: Record<string, unknown>[] | null
  /** The names of what some fields hold only as ids. */
  typeName?: string | null
  statusName?: string | null
  categoryName?: string | null
  planNum?: string | null
}

/** What is saved: the approval, its fields, and whom its applicant chose. */
export interface OaExamineSaveRequest {
  /** `examineId` is there when an earlier approval is corrected. */
  oaExamine: { categoryId: string; batchId: string; examineId?: string } & Record<string, unknown>
  field: Pick<WkFormField, 'fieldName' | 'name' | 'type' | 'fieldId' | 'value' | 'fieldType'>[]
  oaExamineTravelList: Record<string, unknown>[]
  examineFlowData: unknown
}

/** Something that happened to an approval. */
export interface ExamineLogEntry {
  examineStatus: number
  /** The step; 0 stands for none. */
  orderId?: number | null
  examineTime?: string | null
  examineUserName?: string | null
  remarks?: string | null
}

export const OaExamineList = (ask: { label: number; isPart: boolean }) =>
  read.post<{ list: ExamineCategory[] }>('/oa-api/examines/queryList/0', ask)

/** The user's own approvals of one kind. */
export const OaMyInitiate = (ask: { page: number; limit: number; status: string; categoryId: string }) =>
  read.post<ExaminePage>('/oa-api/oaExamine/myInitiate', ask)

export const QueryExamineInfo = ({ examineId }: { examineId: string }) =>
  read.post<ExamineInfo>(path`/oa-api/oaExamine/queryOaExamineInfo/${examineId}`)

export const SetOaExamine = (application: OaExamineSaveRequest) =>
  post('/oa-api/oaExamine/setOaExamine', application)

export const DeleteOaExamine = (ask: { examineId: string }) => post('/oa-api/oaExamine/deleteOaExamine', ask)

/** The fields of an approval with their values. */
export const GetField = (ask: {
  id: string
  isDetail: number
  examineId: string
  label: number
  type: number
}) => read.post<WkFormField[] | null>('/oa-api/oaExamine/getField', ask)

/** The fields of a new approval, each in a list of its own. */
export const QueryField = (ask: { id: string }) =>
  read.post<WkFormField[][] | null>(path`/oa-api/oaExamineField/queryField/${ask.id}`, ask)

export const OaAuditExamine = (audit: AuditRequest) => post('/oa-api/examineRecord/auditExamine', audit)

export const OaQueryExamineRecordLog = (ask: { recordId: string }) =>
  read.post<ExamineLogEntry[] | null>('/oa-api/examineRecord/queryExamineRecordLog', ask)

/** The flow that these values lead to, by the names of their fields. */
export const OaPreviewExamineFlow = (ask: {
  label: 0
  examineId: string
  dataMap: Record<string, unknown>
}) => read.post<FlowPreview | null>('/oa-api/examines/previewExamineFlow', ask)

/** What a field can be linked to, such as the customers or the contracts of the company. */
export const QueryFieldOptions = (formType: string) =>
  read.post<Record<string, unknown>[] | null>(path`/oa-api/oaExamineField/queryOptions/${formType}`)
