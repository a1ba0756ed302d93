import { post, read } from '../request'

/*
 * What all approvals have in common, whether they were filed at the office or belong to a record of a form: their flow,
 * who decides, and the lists in which people find them.
 */

/** A person as either server tells of them. */
export interface ExamineUser {
  userId: string | number
  realname?: string | null
  userName?: string | null
  username?: string | null
  nickname?: string | null
  img?: string | null
  /** The plan server's word for `img`. */
  userimg?: string | null
  /** When they decided. */
  examineTime?: string | null
}

/** A step of an approval: who decides, and how. */
export interface ExamineFlowStep {
  flowId: string
  name: string
  /** 1 named members, 2 the superior, 3 a role, 4 whom the applicant chooses, 5 several superiors. */
  examineType: number
  /** 1 one after another, 2 all of them, 3 any of them. */
  type: number
  /** Of 4: 1 for one approver, 2 for several. */
  chooseType?: number
  /** Of 4: 1 for anybody; otherwise `userList` has those to choose from. */
  rangeType?: number
  userList: ExamineUser[] | null
  /** How the copies are chosen, like `examineType`. */
  ccType?: number
  ccUserList?: ExamineUser[] | null
  examineStatus?: number
}

/** The flow that an approval will go through. */
export interface FlowPreview {
  /** Of a form: 1 while its records need an approval. */
  status?: number
  examineFlowList: ExamineFlowStep[] | null
}

/** An approval under way, as the person who asks sees it. */
export interface AuditInfo {
  examineFlowList: ExamineFlowStep[] | null
  /** 1: the person may pass or refuse it now, or withdraw it. */
  isCheck?: number
  isRecheck?: number
  /** With 2, whoever passes it ends it or names the next one. */
  examineType?: number
}

export interface AuditRequest {
  /** The office's approval, or the model of the record. */
  typeId: string
  recordId: string
  /** 1 passes, 2 refuses, 4 withdraws. */
  status: number
  remarks?: string
  nextUserId?: string
}

/** An approval in a list. */
export interface ExamineListItem {
  examineStatus: number
  content?: string | null
  title?: string | null
  examineName?: string | null
  createTime?: string | null
  startTime?: string | null
  createUser?: ExamineUser | null
  /** Of the office's approvals, whose `type` is 0. */
  oaExamineId?: string | null
  type?: number
  examineId?: string
  examineRecordType?: string
  examineRecordId?: string
  /** Of the records of a form. */
  id?: string
  recordId?: string
  formId?: string
  mainId?: string
}

interface ExamineAsk<Status> {
  page: number
  limit: number
  status: Status
  categoryId: string
}

export interface ExaminePage {
  list: ExamineListItem[] | null
  lastPage?: boolean
}

/** The fields whose values decide which way an approval goes. */
export const PreviewFiledName = (ask: { label: 0; examineId: string }) =>
  read.post<{ fieldId: string; fieldName: string }[] | null>('/oa-api/examines/previewFiledName', ask)

export const PreviewExamineFlow = (ask: { formId: string }) =>
  read.post<FlowPreview | null>('/erp-api/examines/previewExamineFlow', ask)

export const QueryExamineRecordList = (ask: { recordId: string }) =>
  read.post<AuditInfo | null>('/erp-api/examineRecord/queryExamineRecordList', ask)

export const ErpAuditExamine = (audit: AuditRequest) => post('/erp-api/examineRecord/auditExamine', audit)

/** What the person has filed: all, or "0" waiting, "1" passed, "2" refused. */
export const MyInitiate = (ask: ExamineAsk<string>) =>
  read.post<ExaminePage>('/erp-api/myExamine/myInitiate', ask)

/** 1: what waits for the person. 2: what they have decided. */
export const WaitingQueryExamineList = (ask: ExamineAsk<number>) =>
  read.post<ExaminePage>('/erp-api/myExamine/waitingList', ask)

/** What was copied to the person. */
export const reqExamineMakeList = (ask: { page: number; limit: number }) =>
  read.post<ExaminePage>('/erp-api/myExamine/ccList', ask)

/** The members of the plan server by name, 1,000 at most. */
export const getUserList = (key = '') =>
  read.post<ExamineUser[] | null>('/plan-api/users/search', { take: 1000, key })
