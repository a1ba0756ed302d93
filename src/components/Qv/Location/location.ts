import type { Place } from '@/platform/device/map'

/** A place as forms store it, in GCJ-02. It counts as one when it has a full address. */
export interface FormLocation {
  pName?: string
  cName?: string
  adName?: string
  address?: string
  name: string
  lng: number | ''
  lat: number | ''
  fullAddress: string
}

export const nowhere: FormLocation = { lat: '', lng: '', name: '', fullAddress: '' }

/** What was chosen on the map. */
export const chosenPlace = ({ name, address, ad_info, longitude, latitude }: Place): FormLocation => ({
  pName: ad_info.province,
  cName: ad_info.city,
  adName: ad_info.district,
  address,
  name,
  lng: longitude,
  lat: latitude,
  fullAddress: address,
})
