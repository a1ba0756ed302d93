import { get, path, post, read } from '../request'
import type { PageRequest } from './paging'

/** A group, a sub-group or a work type of recruitment: three levels. */
export interface WorkTypeNode {
  id: string
  name: string
  children?: WorkTypeNode[] | null
}

export const workType = (workName = '') => read.get<WorkTypeNode[]>('/app-api/appJobWorkType', { workName })

export interface CityNode {
  id: string
  name: string
  children?: CityNode[] | null
}

/** Where people look for work: the cities below their provinces. */
export const City = () => read.get<CityNode[]>('/app-api/position/getCityList')

/** Where a post stands: "0" under review, "1" public, "2" rejected, "3" taken down. */
export type PublishState = '0' | '1' | '2' | '3'

/** A job that somebody has to give, in lists and in full. */
export interface JobPost {
  id: string
  /** The same key, as the detail names it. */
  jobId?: string
  title: string
  /** Names; `workTypeValue` are their ids. */
  workTypes?: string[] | null
  workTypeValue?: string[] | null
  remark: string
  publishTime: string
  address: string
  city: string
  latitude?: number | string | null
  longitude?: number | string | null
  mobile?: string | null
  companyId?: string | null
  companyName?: string | null
  companyJobCount?: number | null
  /** "1" a person's, "0" a company's. */
  type: string | number
  favState?: number | null
  avater?: string | null
  userName?: string | null
  publishState?: PublishState
  viewCount?: number
}

/** What is sent of a job: here the work types are ids. */
export type JobForm = Pick<JobPost, 'title' | 'remark' | 'address' | 'city' | 'longitude' | 'latitude'> & {
  mobile: string
  companyId: string
  workTypes: readonly string[]
  type: '0' | '1'
}

type Tag = 'period' | 'proficiency' | 'constitute'
export type PositionTag = Partial<Record<Tag, string>>

/** Somebody who looks for work, in lists and in full. */
export interface WorkerProfile {
  id: string
  /** The same key, in the detail and among the saved ones. */
  positionId?: string
  userId?: string
  userName?: string | null
  avater?: string | null
  gender?: string | null
  age?: number | null
  nation?: string | null
  mobile?: string | null
  activeToday?: boolean | null
  /** An id in one's own rows, a name in the detail. */
  city: string
  positionTag?: PositionTag[] | null
  payType: string
  expectedSalary: string
  remark: string
  projectExperience: string
  workTypes?: string[] | null
  workTypeValue?: string[] | null
  pics?: string[] | null
  favState?: number | null
  publishState?: PublishState
  publishTime?: string
  contactCount?: number
}

export type ProfileForm = Pick<
  WorkerProfile,
  'city' | 'payType' | 'expectedSalary' | 'remark' | 'projectExperience'
> & { positionTag: readonly PositionTag[]; workTypes: readonly string[]; pics: readonly string[] }

/** A page of a list. Only the number of pages is told. */
interface Pages<T> {
  record: T[] | null
  totalPage: number
}
type Ask = PageRequest

/** In the form that paged lists read. */
async function listed<T>(ask: Ask, call: Promise<{ data: Pages<T> | null }>) {
  const { data } = await call
  return { data: { list: data?.record ?? [], lastPage: ask.pageNum >= (data?.totalPage ?? 0) } }
}

const job = '/app-api/job'
const position = '/app-api/position'

export const saveJob = (form: JobForm) => post(`${job}/save`, form)
export const modify = (form: JobForm & { id: string }) => post(`${job}/update`, form)
/** Public jobs: all, or those of a company. */
export const getJob = (ask: Ask & { companyId?: string; isCompany?: true }) =>
  listed(ask, read.post<Pages<JobPost>>(`${job}/page`, ask))
export const getDetail = (id: string) => read.get<JobPost>(job + path`/info/${id}`)
/** One's own jobs. */
export const mangePage = (ask: Ask & { publishState: PublishState | '' }) =>
  listed(ask, read.post<Pages<JobPost>>(`${job}/managePage`, ask))
/** Takes a job off the list. */
export const shelfWork = (jobId: string) => get(`${job}/audit`, { jobId, publishState: 3 })
export const deleJob = (ids: readonly string[]) => post(`${job}/delete`, ids)
/** A number that reaches the other side without telling theirs; it comes as the reply's `msg`. */
export const jobIphone = (jobId: string) => read.get(`${job}/privacyNumber`, { jobId })
export const CollectJob = (id: string) => get<number | null>(path`/app-api/job-fav/save/${id}`)
export const CollectJobNO = (id: string) => get<number | null>(path`/app-api/job-fav/delete/${id}`)
export const CollectList = (ask: Ask) => listed(ask, read.post<Pages<JobPost>>('/app-api/job-fav/page', ask))

/** All who look for work. */
export const positions = (ask: Ask) => listed(ask, read.post<Pages<WorkerProfile>>(`${position}/page`, ask))
export const positionInfo = (id: string) => read.get<WorkerProfile>(position + path`/info/${id}`)
export const privacyNumber = (positionId: string) => read.get(`${position}/privacyNumber`, { positionId })
export const saveWork = (form: ProfileForm) => post(`${position}/save`, form)
export const upPosition = (form: ProfileForm & { id: string }) => post(`${position}/update`, form)
export const myPosition = (ask: Ask) =>
  listed(ask, read.post<Pages<WorkerProfile>>(`${position}/myPosition`, ask))
export const dePosition = (ids: readonly string[]) => post(`${position}/delete`, ids)
export const PositionFav = (id: string) => get<number | null>(path`/app-api/appPositionFav/save/${id}`)
export const PositionFavDelete = (id: string) => get(path`/app-api/appPositionFav/delete/${id}`)
export const FavList = (ask: Ask & { userNameOrWorkName: string }) =>
  listed(ask, read.post<Pages<WorkerProfile>>('/app-api/appPositionFav/page', ask))
