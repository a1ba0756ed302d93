import { convert, type Place, type Point } from '@/platform/device/map'

/* Places as the office keeps them: their points are in BD-09. */

/** `address` has the province, the city and the district, with commas between them. */
export interface Address {
  address: string
  detailAddress: string
  location: string
  lat: number | string
  lng: number | string
}

export interface Spot {
  address: string
  lat: number | string
  lng: number | string
}

export const noAddress: Address = { address: '', detailAddress: '', location: '', lat: '', lng: '' }

const kept = (place: Point) => {
  const { longitude, latitude } = convert(place, 'GCJ02', 'BD09')
  return { lng: longitude, lat: latitude }
}

export function addressOf(place: Partial<Place> & Point): Address {
  const { province = '', city = '', district = '' } = place.ad_info ?? {}
  const detail = `${place.address ?? ''}${place.name ?? ''}`
  return {
    address: [province, city, district].join(),
    detailAddress: detail,
    location: detail,
    ...kept(place),
  }
}

export const spotOf = (place: Partial<Place> & Point): Spot => ({
  ...kept(place),
  address: place.address ?? '',
})

/** The point of a place, as maps take it. */
export function pointOf({ lng, lat }: Partial<Spot> = {}): Point | undefined {
  if (!Number(lng) || !Number(lat)) return undefined
  return convert({ longitude: Number(lng), latitude: Number(lat) }, 'BD09', 'GCJ02')
}

/** The whole address; the street often names the region already. */
export function addressText({ address = '', detailAddress = '' }: Partial<Address> = {}): string {
  const region = String(address ?? '').replaceAll(',', '')
  const detail = String(detailAddress ?? '')
  return detail.startsWith(region) ? detail : region + detail
}
