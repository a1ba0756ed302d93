import { planURL } from '@/settings'
import { path, post, read } from '../request'
import type { Records } from './paging'

/* Notices of the site's alarms, and the to-dos that the server raises from them or a person enters by hand. */

/** What notices and to-dos tell alike. */
export interface AlarmRecord {
  id: number | string
  /** Keys of its categories, with commas. "manual" was entered by hand. */
  categoryCode?: string | null
  alarmLevel?: string | null
  alarmContent: string
  projectName: string
  /** The people who were told. */
  postName: string
  processUserName?: string | null
  processTime?: string | null
  processResult?: string | null
  processImgList?: (string | null)[] | null
}

export interface AlarmTodo extends AlarmRecord {
  ruleName: string
  /** When it happened; by hand, when it is due. */
  alarmTime: string
  status: string
  /** How a handling is reviewed, in words: "AI审核". */
  approveMet?: string | null
  /** What a handling must bring: "照片", "描述", both or neither. */
  closedLoopReq?: string | null
  /** Its files, under whichever of these names the server fills. */
  accessoryList?: unknown
  accessory?: unknown
  attachmentList?: unknown
  attachments?: unknown
}

export interface AlarmNotice extends AlarmRecord {
  ruleSubName: string
  /** When it happened; by hand, when it is due. */
  createTime: string
  /** The to-do that was raised from it. */
  todoId?: number | string | null
}

/** A step of a to-do's way through its reviews. */
export interface AlarmReviewEntry {
  userName?: string | null
  statusC?: string | null
  approveRemark?: string | null
  approveTime?: string | null
  status: string
}

export interface TodoQuery {
  alarmContent: string
  alarmIds: string[]
  pageNo: number
  pageSize: number
  status: string[]
  categoryCode: string[]
  alarmLevel: string[]
  approveMet?: string
  alarmRecordIdList?: string[]
}

export interface NoticeQuery {
  alarmContent: string
  alarmId: string
  pageNo: number
  pageSize: number
  categoryCode: string
  alarmLev: string
}

const operate = `${planURL}/api/alarm/operate`

export const reqTodoList = (query: TodoQuery) => read.post<Records<AlarmTodo>>(`${operate}/alarm/list`, query)
export const reqTodoStats = () =>
  read.get<{ STA: string; count_num?: number | string }[] | null>(`${operate}/alarm/statistics`)
/** Says what was done about an alarm. */
export const reqTodoAudit = (handling: { id: string; result: string; imgs: readonly string[] }) =>
  post(`${operate}/alarm/handle`, handling)
export const reqNoticePage = (query: NoticeQuery) =>
  read.post<Records<AlarmNotice>>(`${operate}/notification/list`, query)
export const reqReviewList = (todoId: string) =>
  read.get<AlarmReviewEntry[] | null>(operate + path`/handle/his/${todoId}`)
export const reqAlarmCate = () => read.get<{ key: string; value: string }[] | null>(`${operate}/cate`)
