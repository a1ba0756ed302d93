import { erpURL, mapKey } from '@/settings'
import { get } from '../request'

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
  get<{ regeocode: FoundAddress }>('/erp-api/system/Location/regeo', ask)

/** The address of a small map around a point. */
export const smallMap = (location: string) =>
  `${erpURL}/api/system/Location/staticmap?${new URLSearchParams({ location, zoom: '19', size: '80*80', key: mapKey })}`
