import type { Point } from '@/platform/device/map'
import { city, loat, type Region } from '@/utils/api/areas'

/** The region that a point lies in: the code of its county, and the city and province above that. */
export async function regionOf({ longitude, latitude }: Point): Promise<{ county: string; region?: Region }> {
  const { regeocode } = (await loat(`${longitude},${latitude}`)).data
  const county = regeocode.addressComponent.adcode
  const [region] = (await city({ id: county, parentId: '' })).data ?? []
  return { county, region }
}
