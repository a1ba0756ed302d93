import { choosePlace } from '@/components/form/PlacePicker/open'
import type { Point } from '@/platform/device/map'
import { loadOnce } from '@/functions/once'
import { whileLoading } from '@/platform/feedback'
import { openOverlay } from '@/platform/overlay'
import { regionOf } from '@/services/region'
import PlaceSheet from './PlaceSheet.vue'

/** Where a job is done. `city` is a code, and empty when nobody knows it. */
export interface WorkPlace extends Point {
  address: string
  city: string
}

/** The province, the city and the county of a point, by their codes. */
export async function codesAt(point: Point): Promise<string[]> {
  const { province = [], city = [], county = [] } = (await regionOf(point)).region ?? {}
  return [province, city, county].flatMap(([region]) => region?.id ?? [])
}

/** Chooses a place on the map, whose region and address can then be corrected. Closing that leaves them as found. */
export async function chooseWorkPlace(start?: Point): Promise<WorkPlace | undefined> {
  const place = await choosePlace(start)
  if (!place) return undefined
  const { longitude, latitude, address } = place
  const lookup = loadOnce(() => codesAt(place))
  const corrected = await openOverlay<WorkPlace>(PlaceSheet, { place, lookup }).result
  if (corrected) return corrected
  const [, city = ''] = await whileLoading(lookup().catch(() => []))
  return { longitude, latitude, address, city }
}
