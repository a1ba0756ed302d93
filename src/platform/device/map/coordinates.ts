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
