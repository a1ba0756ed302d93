import { convert, type Point } from './coordinates'

export interface MapPoint extends Point {
  name: string
  address?: string
}

/** The address that a phone's own map app answers to, for a point in GCJ-02; none where there is no such app. */
export function mapAddress({ name, address, ...point }: MapPoint, phone: string): string | undefined {
  // Brackets would end the label early.
  const label = encodeURIComponent(name || address || '')
    .replaceAll('(', '%28')
    .replaceAll(')', '%29')
  if (/iPhone|iPad|iPod/.test(phone))
    return `https://maps.apple.com/?ll=${point.latitude},${point.longitude}&q=${label}`
  if (!/Android/.test(phone)) return undefined
  const { latitude, longitude } = convert(point, 'GCJ02', 'WGS84')
  return `geo:${latitude},${longitude}?q=${latitude},${longitude}(${label})`
}

/** Shows a point in the phone's own map app, which knows the way there. Rejects where there is none. */
export async function openMap(point: MapPoint): Promise<void> {
  const address = mapAddress(point, navigator.userAgent)
  if (!address) throw new Error('请在手机上打开地图')
  location.href = address
}
