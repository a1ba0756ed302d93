import { position } from '@/platform/device'
import { convert, distance, type Point } from '@/platform/device/map'
import { mapKey } from '@/settings'
import type { FormField } from '@/utils/api/formConf'
import { getAddress } from '@/utils/api/forms'
import type { FormLocation } from './location'

/** Whether a place lies in one of the circles that the field names, if it names any. */
export const isInside = ({ locationScope = [] }: FormField, at: Point) =>
  !locationScope.length ||
  locationScope.some(
    ({ lat, lng, radius = 0 }) => distance({ latitude: Number(lat), longitude: Number(lng) }, at) <= radius,
  )

/** Where the phone is, as records keep it; none outside of the field's circles. Rejects when nobody knows. */
export async function locate(field: FormField): Promise<string | undefined> {
  const here = convert(await position(), 'WGS84', 'GCJ02')
  if (field.enableDesktopLocation && !isInside(field, here)) return undefined
  const location = `${here.longitude},${here.latitude}`
  const { addressComponent, formatted_address } = (await getAddress({ location, key: mapKey })).data.regeocode
  const { province, city, district, streetNumber } = addressComponent
  const found: FormLocation = {
    pName: province,
    cName: city,
    adName: district,
    address: `${streetNumber.street}${streetNumber.number}`,
    name: formatted_address,
    lng: here.longitude,
    lat: here.latitude,
    fullAddress: formatted_address,
  }
  return JSON.stringify(found)
}
