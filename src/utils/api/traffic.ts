import { adurl } from '@/settings'
import { path, post, read } from '../request'

/* Traffic cards: their data is earned by watching ads. The server knows whose card it is by the login. */

/** Who holds a card. With an identity, that comes along. */
export interface CardHolder {
  name?: string | null
  /** 0: no identity is known for cards. */
  isRealNameAuth?: number | boolean | null
  isBindCard?: number | boolean | null
  idCardNo?: string
  nation?: string
  /** 1 a man, 2 a woman. */
  gender?: number
  nativePlace?: string
  cardNumber?: string | null
}

/** Amounts in GB. */
export interface CardTraffic {
  currentMonthRemainRewardSum?: number | null
  todayRewardSum?: number | null
  nextMonthRewardSum?: number | null
  /** "启用", "失效"; any other is disabled. */
  cardStatus?: string | null
}

export interface AdTask {
  id: string
  taskName: string
  taskDescribe?: string
  /** How many ads there are to watch, and how many were. */
  adNumber: number
  adNumberOk: number
  rewardNumber?: number
  validityPeriod?: number
  /** 1 a task of each day, else of each week. */
  taskAttribute?: number
  adPlatform: number
  /** The order that a claim task led to. */
  receiptId?: string | null
  adWatchId?: string
}

export interface CardReceiptRecord {
  taskId: string
  adWatchId: string
  receiptId: string
  taskName: string
  okTime?: string | null
  /** 0 waits for its shipment, 1 is on its way, 4 has no address yet. */
  shippingStatus: number
}

export interface CardRecipient {
  name: string
  phone: string
  detailedAddress: string
}

export interface DeliveryForm extends CardRecipient {
  taskId: string
  watchId: string
  province: string
  city: string
  district: string
  provinceCode: string
  cityCode: string
  districtCode: string
}

export interface CardLogistics {
  logisticsCompany?: string | null
  trackingNumber?: string | null
  /** JSON: `returnCode`, `message` and `data`. */
  logisticsInfo?: string | null
}

export interface CardBinding {
  idCardNo: string
  nation: string
  name: string
  gender: number
  cardNumber: string
}

const user = `${adurl}/api/card/user`
const record = `${adurl}/api/card/receipt/record`
const tasks = `${adurl}/api/ad/adTaskSetting`

export const getUserRealNameAuthInfo = () => read.get<CardHolder | null>(`${user}/getUserRealNameAuthInfo`)
export const cardInfo = () => read.get<{ cardNumber: string; bindTime: string } | null>(`${user}/cardInfo`)
export const personalTraffic = () => read.post<CardTraffic | null>(`${user}/personalTraffic`)
export const userFlowCareBind = (binding: CardBinding) => post(`${user}/userFlowCareBind`, binding)
export const RemoveCareo = (ask: { unbindCause: string; cardNumber: string }) =>
  post(`${user}/userRemoveBindFlowCare`, ask)

/** The tasks that earn traffic, and those that earn a card. */
export const appAdHomeList = () =>
  read.post<{ llTaskListVo?: AdTask[] | null; lkTaskListVo?: AdTask[] | null }>(`${tasks}/appAdHomeList`)
export const CardReceiptRecordList = () =>
  read.post<CardReceiptRecord[]>(`${tasks}/getHomeCardReceiptRecordList`)

export const DeliveryAddress = (form: DeliveryForm) => post(`${record}/addCardHolderDeliveryAddress`, form)
export const getLogisticsInfo = (receiptId: string) =>
  read.get<CardLogistics | null>(record + path`/getLogisticsInfo/${receiptId}`)
export const getLogisticsUser = (receiptId: string) =>
  read.get<CardRecipient | null>(record + path`/getLogisticsUser/${receiptId}`)
