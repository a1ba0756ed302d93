import { path, post } from '../request'

/** A kind of approval that the office offers. */
export interface ExamineCategory {
  examineId: string
  examineName: string
  /** The icon's class and the tile's colour, with a comma between them. */
  examineIcon?: string
}

export interface ExamineUser {
  userId: string
  realname?: string
  userName?: string
  nickname?: string
  img?: string
  examineTime?: string
}

/** A step of an approval: who decides, and how. */
export interface ExamineFlowStep {
  flowId: string
  name: string
  /** 1 named members, 2 the superior, 3 a role, 4 whom the applicant chooses, 5 several superiors. */
  examineType: number
  /** 1 one after another, 2 all of them, 3 any of them. */
  type: number
  chooseType?: number
  rangeType?: number
  userList: ExamineUser[]
  ccType?: number
  ccUserList?: ExamineUser[]
  examineStatus?: number
}

export interface ExamineInfo {
  examineStatus: number
  categoryTitle: string
  categoryId: string
  examineRecordId: string
  createUser: ExamineUser
  createTime: string
}

export interface AuditRequest {
  typeId: string
  recordId: string
  /** 1 passes, 2 refuses, 4 withdraws. */
  status: number
  remarks?: string
  nextUserId?: string
}

export const OaExamineList = (ask: { label: number; isPart: boolean }) =>
  post<{ list: ExamineCategory[] }>('/oa-api/examines/queryList/0', ask)

/** The user's own approvals of one kind. */
export const OaMyInitiate = <T>(ask: { page: number; limit: number; status: string; categoryId: string }) =>
  post<{ list: T[]; lastPage?: boolean }>('/oa-api/oaExamine/myInitiate', ask)

export const QueryExamineInfo = ({ examineId }: { examineId: string }) =>
  post<ExamineInfo>(path`/oa-api/oaExamine/queryOaExamineInfo/${examineId}`)

export const SetOaExamine = (application: object) => post('/oa-api/oaExamine/setOaExamine', application)

export const DeleteOaExamine = (ask: { examineId: string }) => post('/oa-api/oaExamine/deleteOaExamine', ask)

/** The fields of an approval with their values. */
export const GetField = <T>(ask: {
  id: string
  isDetail: number
  examineId: string
  label: number
  type: number
}) => post<T[]>('/oa-api/oaExamine/getField', ask)

/** The fields of a new approval, each in a list of its own. */
export const QueryField = <T>(ask: { id: string }) =>
  post<T[][]>(path`/oa-api/oaExamineField/queryField/${ask.id}`, ask)

export const OaAuditExamine = (audit: AuditRequest) => post('/oa-api/examineRecord/auditExamine', audit)

export const OaQueryExamineRecordLog = <T>(ask: { recordId: string }) =>
  post<T[]>('/oa-api/examineRecord/queryExamineRecordLog', ask)

export const OaPreviewExamineFlow = (ask: object) =>
  post<{ status?: number; examineFlowList: ExamineFlowStep[] }>('/oa-api/examines/previewExamineFlow', ask)
