import { mapKey } from '@/settings'
import { read } from '../request'

export interface Area {
  areaName: string
  areaCode: string
}

/** The code whose children are the provinces. */
export const country = '100000'

/** The areas right below one. */
export const area = (ask: { parentId: string }) => read.post<Area[]>('/apix/area/list', ask)

interface RegionPart {
  id: string
  parentId: string
}

export interface Region {
  province: RegionPart[]
  city: RegionPart[]
  county: RegionPart[]
}

/** The city and the province that a county belongs to. */
export const city = (ask: { id: string; parentId: '' }) => read.post<Region[]>('/app-api/appDict/city', ask)

/** What lies at a point, written as "longitude,latitude" in GCJ-02. */
export const loat = (location: string, key = mapKey) =>
  read.get<{ regeocode: { formattedAddress: string; addressComponent: { adcode: string } } }>(
    '/app-api/appDict/restapi_amap',
    { location, key },
  )
