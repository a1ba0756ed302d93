/* Quality inspections and safety inspections, which are rectified and reviewed, and snapshot reports, which aren't. */
import { post, read } from '@/utils/request'

export interface InspectionRecord {
  id: string
  /** "待整改", "待审核", "已通过"; a rejected one reads "未通过" or "不通过". */
  zgStatusTxt: string
  areaName: string
  description: string
  pics?: string[] | null
  timeLimit: string
  isScene: 'Y' | 'N'
  /** The `value` of a company. */
  zrCompany: string
  zrrUserName: string
  zgrUserName: string
  tzrUserName: string
  projectUserName: string
  createTime: string
  addrDetail?: string | null
  /** The nature of the indicator and the discipline, of quality inspections. */
  zbxz?: string
  sszy?: string
  /** JSON: the assessment items that were ticked. */
  pcnr?: string
  /** The hazard of the library, of safety inspections. */
  hiddenTrouble?: string
  level?: string
  standard?: string
  /** After the rectification. */
  zglogId?: string
  zgDescription?: string
  zgPics?: string[] | null
  /** After the review. */
  replyDescription?: string
  replyPics?: string[] | null
  /** Whether the person who asks rectifies or reviews it; only in the detail. */
  isZgr?: boolean
  isZzr?: boolean
}

export interface InspectionCounts {
  total: number
  dzgNum: number
  yzgNum: number
}

/** What is left out, or empty, doesn't narrow the list. */
export interface InspectionQuery {
  projectId: string
  zbxz?: string
  level?: string
  zgStatus?: string
  areaId?: string
  userName: string
  /** From 1; the server decides how many rows a page has. */
  page: number
}

/** Who answers for a part of the site unless the inspector says otherwise. */
export interface DutyArea {
  id: string
  areaName: string
  zrrUserId: string
  zgrUserId: string
  tzrUserId: string
  companyId: string
}

/** `key` is the text that is shown, `value` the id behind it. */
export interface KeyValue {
  key: string
  value: string
}

export interface LibraryHazard {
  hiddenTrouble: string
  standard: string
  hiddenTroubleLevel: string
}

export interface InspectionSaveRequest {
  projectId: string
  areaId: string
  description: string
  /** JSON: the addresses of the photos. */
  pics: string
  timeLimit: string
  zrrUserId: string
  zgrUserId: string
  tzrUserId: string
  zrCompany: string
  isScene: 'Y' | 'N'
  addr: string
  zbxz?: string
  sszy?: string
  /** JSON: the assessment items. */
  pcnr?: string
  section?: string
  subsection?: string
  subitem?: string
  hiddenTrouble?: string
  level?: string
  standard?: string
}

export interface Rectification {
  projectId: string
  inspectionId: string
  description: string
  pics: string
}

export interface Review {
  zglogId: string
  status: 'SHTG' | 'SHBTG'
  description: string
  pics: string
}

const quality = '/app-api/quality/inspection'
const secure = '/app-api/project-quality-safety/inspection'
const random = '/app-api/quality-safety/snapshot'

export const qualityTJ = (projectId: string) => read.post<InspectionCounts>(`${quality}/tjnum`, { projectId })
export const qualityList = (query: InspectionQuery) => read.post<InspectionRecord[]>(`${quality}/list`, query)
/** The parts of the site, and who answers for them. */
export const qualityTextarea = (projectId: string) =>
  read.get<DutyArea[]>(`${quality}/duty-area-list`, { projectId })
export const qualityDetail = (id: string) => read.post<InspectionRecord>(`${quality}/detail`, { id })
export const qualityZBXZ = (projectId: string) => read.get<KeyValue[]>(`${quality}/zbxz-kvs`, { projectId })
export const qualitySSZY = (of: { zbxz: string; projectId: string }) =>
  read.post<KeyValue[]>(`${quality}/sszy-kvs`, of)
export const qualityCPNR = (of: { projectId: string; zbxz: string; sszy: string }) =>
  read.post<{ pcnr: string }[]>(`${quality}/pcnr-kvs`, of)
export const qualityPersonnel = (projectId: string) =>
  read.get<KeyValue[]>(`${quality}/personnel-user-kvs`, { projectId })
export const qualityCompant = (projectId: string) =>
  read.get<KeyValue[]>(`${quality}/compant-kvs`, { projectId })
export const qualityAdd = (inspection: InspectionSaveRequest) => post(`${quality}/save`, inspection)
export const qualityDZG = (rectification: Rectification) => post(`${quality}/save-zg-log`, rectification)
export const qualityDSH = (review: Review) => post(`${quality}/to-examine`, review)

export const secureTJ = (projectId: string) => read.post<InspectionCounts>(`${secure}/tjnum`, { projectId })
export const secureList = (query: InspectionQuery) => read.post<InspectionRecord[]>(`${secure}/list`, query)
/** The same for safety. */
export const secureTextarea = (projectId: string) =>
  read.get<DutyArea[]>(`${secure}/duty-area-list`, { projectId })
export const secureDetail = (id: string) => read.post<InspectionRecord>(`${secure}/detail`, { id })
export const secureAllKVS = (projectId: string) =>
  read.get<{ key: string }[]>(`${secure}/stdlib-section-kvs`, { projectId })
export const secureSonKVS = (of: { projectId: string; section: string }) =>
  read.post<{ key: string }[]>(`${secure}/stdlib-subsection-kvs`, of)
export const secureAllItemKVS = (of: { projectId: string; section: string; subsection: string }) =>
  read.post<{ key: string }[]>(`${secure}/stdlib-subitem-kvs`, of)
export const secureAllHidden = (of: {
  projectId: string
  section: string
  subsection: string
  subitem: string
}) => read.post<LibraryHazard[]>(`${secure}/stdlib-hidden-trouble-list`, of)
export const securePersonnel = (projectId: string) =>
  read.get<KeyValue[]>(`${secure}/personnel-user-kvs`, { projectId })
export const secureCompant = (projectId: string) =>
  read.get<KeyValue[]>(`${secure}/compant-kvs`, { projectId })
export const secureAdd = (inspection: InspectionSaveRequest) => post(`${secure}/save`, inspection)
export const secureDZG = (rectification: Rectification) => post(`${secure}/save-zg-log`, rectification)
export const secureDSH = (review: Review) => post(`${secure}/to-examine`, review)

export interface SnapshotReport {
  content: string
  /** Addresses, or records that hold them. */
  medias?: (string | { pic: string } | null)[] | null
  userName: string
  logTime: string
}

export const photosOf = ({ medias }: SnapshotReport) =>
  (medias ?? []).map((media) => (typeof media === 'string' ? media : media?.pic))

export const randomList = (of: { projectId: string; page: number }) =>
  read.post<SnapshotReport[]>(`${random}/list`, of)
export const randomAdd = (report: {
  projectId: string
  content: string
  /** JSON: the addresses of the photos. */
  medias: string
  hideName: 'Y' | 'N'
}) => post(`${random}/save`, report)
