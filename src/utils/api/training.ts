import { planURL, qiyeUrl } from '@/settings'
import { path, post, read } from '../request'
import type { Records } from './paging'

/* Safety trainings: who lacks one, the courses of the training companies, and places in them. */

/** A worker whose training is due, or who has a place in one. */
export interface TrainingPersonnelRow {
  name: string
  /** "男" or "女". */
  sex: string
  age: number | string
  workType: string
  /** 1: on site without a training, 2: clocked in without one. */
  type: number
  inTime: string
  attendanceTime: string
  trainingTime: string
  reservationStatus?: number | string | boolean | null
  idCardNo: string
  companyName: string
}

interface Named {
  id: string
  name: string
}

export interface PersonnelSearch {
  year: string
  userName: string
  currentPage: number
  pageSize: number
  /** 0 all, else as `type` of a row. */
  type: number
  /** 0 all, 1 with a place, 2 without. */
  reservationType: number
  companyId?: string
  deptId?: string
}

const plan = `${planURL}/api/safetyTraining/reservation/project/v1`
const training = `${qiyeUrl}/api/safetyTraining`

export const personnelList = (ask: PersonnelSearch) =>
  read.post<Records<TrainingPersonnelRow>>(`${plan}/personnelList`, ask)

export const getQiYeList = () => read.get<Named[]>(`${plan}/getQiYeList`)

/** What a reservation is known by. Sent twice with the same key, it is made once. */
export const getKeyId = () => read.get<string>(`${plan}/getKeyId`)

export const courseAll = (companyId: string) =>
  read.get<Named[]>(training + path`/reservation/project/courseAll/${companyId}`)

/** The days of a course. */
export const courseTime = (courseId: string) =>
  read.get<string[]>(training + path`/reservation/project/courseTime/${courseId}`)

export interface CourseSlot {
  id: string
  startTime: string
  endTime: string
}

export const courseDate = (courseId: string, day: string) =>
  read.get<CourseSlot[]>(training + path`/reservation/project/courseDate/${courseId}/${day}`)

/** How many places are free. */
export const coursePeriodRemainder = (slotId: string) =>
  read.post<number>(training + path`/course/coursePeriodRemainder/${slotId}`, {})

export interface CourseDayQuota {
  reservationTime: string
  peopleNum: number
}

export const courseTimeBeBookedUp = (courseId: string) =>
  read.get<CourseDayQuota[]>(training + path`/course/courseTimeBeBookedUp/${courseId}`)

export interface CourseReservationInfo {
  reservationDate: string
  peopleNum: number
  projectNum: number
  duration: number
}

export const reservationInfo = (courseId: string, day: string) =>
  read.get<CourseReservationInfo[]>(training + path`/reservation/project/reservationInfo/${courseId}/${day}`)

export interface TrainingReservation {
  reservation: {
    projectId: ''
    projectName: ''
    buildCompanyId: ''
    constructionOrgName: ''
    courseId: string
    /** The day, as all three fields want it. */
    coursePeriodId: string
    reservationDateId: string
    reservationDate: string
    timeValue: string
    id: string
    tenantId: string
  }
  userList: readonly Omit<TrainingPersonnelRow, 'reservationStatus'>[]
}

export const addReservation = (form: TrainingReservation) => post(`${plan}/addReservation`, form)
