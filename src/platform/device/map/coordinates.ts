import gcoord from 'gcoord'

export interface Point {
  longitude: number
  latitude: number
}

type System = 'WGS84' | 'GCJ02' | 'BD09'

/**
 * The same place in another system: satellites, and so `position()`, speak WGS-84; maps, and all points that the app
 * keeps, GCJ-02; some forms BD-09.
 */
export function convert({ longitude, latitude }: Point, from: System, to: System): Point {
  const [x, y] = gcoord.transform<[number, number]>([longitude, latitude], gcoord[from], gcoord[to])
  return rounded({ longitude: x, latitude: y })
}

const round = (degrees: number) => Number(degrees.toFixed(6))

/** To a tenth of a metre; more digits say nothing. */
export const rounded = ({ longitude, latitude }: Point): Point => ({
  longitude: round(longitude),
  latitude: round(latitude),
})

const radians = (degrees: number) => (degrees * Math.PI) / 180

/** How many metres lie between two points of one system. */
export function distance(from: Point, to: Point): number {
  const [down, across] = [to.latitude - from.latitude, to.longitude - from.longitude].map(
    (degrees) => Math.sin(radians(degrees) / 2) ** 2,
  ) as [number, number]
  const share = down + Math.cos(radians(from.latitude)) * Math.cos(radians(to.latitude)) * across
  return 12_742_000 * Math.atan2(Math.sqrt(share), Math.sqrt(1 - share))
}
