import { planURL } from '@/settings'
import { read, request } from '../request'
import type { Records } from './paging'

/* Who is registered on a site, and who came through its gates. */

/** One passage through a gate. */
export interface AttendanceRecord {
  headPicUrl: string
  personnelName: string
  deptName: string
  companyName: string
  attendanceTime: string
  equipmentName: string
  /** "IN" for entering, anything else for leaving. */
  inOrOut: string
}

export interface AttendanceRankRow {
  userName: string
  workType: string
  companyName: string
  headPic: string
  mobile: string
  idCard: string
  /** How often somebody clocked in. */
  count?: number
  days?: number
}

/** A passage as a person's own calendar shows it. */
export interface ClockRecord {
  time: string
  deviceName: string
  clockMethod: string
  inOrOut: string
  departmentName?: string
  companyName?: string
}

export interface AttendanceDay {
  date: string
  records: ClockRecord[]
}

/** A part of a whole: a category and how many fall into it. */
export interface Share {
  key: string
  value: number
}

/** Times are texts with seconds; an empty one sets no bound. */
interface Period {
  projectId: string
  startTime?: string
  endTime?: string
}

interface Ranking extends Period {
  userName: string
  current: number
  size: string
}

const asForm = { 'Content-Type': 'application/x-www-form-urlencoded' }
const readByForm = <T>(url: string, data: unknown) =>
  request<T>({ url, method: 'POST', data, header: asForm, reads: true })
const statistics = `${planURL}/api/project/real/attendance`

export const Statistics = (ask: { projectId: string }) =>
  readByForm<{ allPersonnel: number; todayAttendanceCount: number; present: number }>(
    '/project-api/v3/project-personnel/personnel-statistics',
    ask,
  )

export const personnelAnalysis = (ask: {
  projectId: string
  type: 'gender' | 'hometown' | 'age' | 'workType'
}) => readByForm<Share[]>('/open-api/supervise/project/personnel/personnel-analysis', ask)

/** How many of each trade are there between two moments, in Unix seconds. */
export const workTypeApi = (ask: { projectId: string; staTime: number; endTime: number }) =>
  read.post<Share[]>('/project-api/v3/project-personnel/attendance-work-type', ask)

export const attendanceList = (ask: Period & { page?: number; size?: string; name?: string }) =>
  read.post<Records<AttendanceRecord>>('/app-api/attendance/doris/new/attendance-list', ask)

/** One's own passages of a month, as "2026-05". */
export const attendanceRecord = (ask: { projectId: string; monthTime: string }) =>
  read.post<AttendanceDay[]>('/app-api/attendance/v3/monthly-list', ask)

/** One's own passages of a day. */
export const dayattendanceRecord = (ask: { projectId: string; dayTime: string }) =>
  read.post<AttendanceDay[]>('/app-api/attendance/v3/day-list', ask)

/** On how many days one was there, in all and this month. */
export const personTj = (ask: { projectId: string }) =>
  read.post<{ total: number; monthTotal: number }>('/app-api/attendance/statistics', ask)

/** How many came to the site, by company. */
export const CurrentDate = (ask: Period) =>
  read.post<{ companyName: string; employees: number; workers: number }[]>(`${statistics}/CurrentDate`, ask)

export const workType = (ask: Period) =>
  read.post<{ workType: string; totalDays: number }[]>(`${statistics}/workType`, ask)

export const attendanceNumber = (ask: Ranking) =>
  read.post<Records<AttendanceRankRow>>(`${statistics}/times`, ask)

export const daysApi = (ask: Ranking) => read.post<Records<AttendanceRankRow>>(`${statistics}/days`, ask)

/** How somebody's days of a month went. */
export const ArrivalSituation = (ask: { projectId: string; monthDate: string; idCardNo: string }) =>
  read.post<{ date: string; status: string; list: ClockRecord[] }[]>(`${statistics}/detail`, ask)
