import { erpURL, mapKey } from '@/settings'
import { path, read } from '../request'
import type { Option, Parameter } from './formConf'

const quiet = { load: false }

/** A list of options that the office keeps under a name. */
export interface Dictionary {
  id: string
  enCode: string
  /** Its options have `children`. */
  isTree?: boolean | number
  dictionaryList: Option[] | null
}

export const getDictionaryDataAll = () =>
  read.get<{ list: Dictionary[] }>('/erp-api/system/DictionaryData/All', undefined, quiet)

export const getDictionaryDataSelector = (dictionary: string) =>
  read.get<{ list: Option[] | null }>(
    path`/erp-api/system/DictionaryData/${dictionary}/Data/Selector`,
    undefined,
    quiet,
  )

/** A row of a data interface or of another model, with the columns that were asked for. */
export type Row = Record<string, unknown>

export interface RowQuery {
  currentPage: number
  pageSize: number
  keyword?: string
  /** The columns, joined by commas. */
  columnOptions?: string
  relationField?: string
  propsValue?: string
  interfaceId?: string
  modelId?: string
  paramList?: Parameter[]
}

interface Rows {
  list: Row[] | null
  pagination?: { total: number }
}

/** A record as people read it: its values are texts, with the ids of linked records beside them. */
export const getDataChange = (modelId: string, id: string) =>
  read.get<{ id: string; data: string } | null>(
    path`/erp-api/visualdev/OnlineDev/${modelId}/${id}/DataChange`,
  )

/** Records of another model. */
export const getRelationSelect = (modelId: string, ask: RowQuery) =>
  read.get<Rows>(path`/erp-api/visualdev/Base/${modelId}/FieldDataSelect`, ask, quiet)

export const getPopSelect = (interfaceId: string, ask: RowQuery) =>
  read.post<Rows>(path`/erp-api/system/DataInterface/${interfaceId}/Actions/List`, ask, { load: true })

export interface RowsByKey {
  ids: readonly unknown[]
  interfaceId: string
  /** The column that holds the keys. */
  propsValue: string
  relationField: string
  paramList: Parameter[]
}

export const getDataInterfaceDataInfoByIds = (interfaceId: string, ask: RowsByKey) =>
  read.post<Row[] | null>(path`/erp-api/system/DataInterface/${interfaceId}/Actions/InfoByIds`, ask)

/** What a data interface answers; only a list holds options. */
export const getDataInterfaceRes = (interfaceId: string, ask: { paramList: Parameter[] }) =>
  read.post<unknown>(path`/erp-api/system/DataInterface/${interfaceId}/Actions/Preview`, ask, quiet)

export const getDownloadUrl = (kind: string, fileId: string) =>
  read.get<{ url: string }>(path`/erp-api/file/Download/${kind}/${fileId}`)

interface FoundAddress {
  formatted_address: string
  addressComponent: {
    province: string
    city: string
    district: string
    streetNumber: { street: string; number: string }
  }
}

/** What stands at a point, written as "longitude,latitude" in GCJ-02. */
export const getAddress = (ask: { location: string; key: string }) =>
  read.get<{ regeocode: FoundAddress }>('/erp-api/system/Location/regeo', ask)

/** The address of a small map around a point. */
export const smallMap = (location: string) =>
  `${erpURL}/api/system/Location/staticmap?${new URLSearchParams({ location, zoom: '19', size: '80*80', key: mapKey })}`
