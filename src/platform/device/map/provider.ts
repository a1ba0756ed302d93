/* Whoever draws the map and knows its places. Another provider takes the place of this file. */
import { http } from '../../network'
import type { Point } from './coordinates'

/** A place on the map, in GCJ-02. */
export interface Place extends Point {
  name: string
  address: string
  ad_info: { province: string; city: string; district: string }
}

/** The sample site draws one, unless a setting names another address. */
const server = import.meta.env.VITE_MAP_URL || '/sample/map'

/** The address of a piece of the map. */
export const tiles = `${server}/{z}/{x}/{y}`
export const zooms = { min: 10, max: 18 }

async function ask<T>(call: string, data: object): Promise<T> {
  const { status, body } = await http({ url: `${server}/${call}`, data, timeout: 20_000, reads: true })
  const reply = body as { data?: T } | null
  if (status !== 200 || !reply?.data) throw new Error('地图服务没有回应，请重试')
  return reply.data
}

/** What stands at a point. */
export const placeAt = ({ longitude, latitude }: Point) => ask<Place>('place', { longitude, latitude })

/** Places with such a name or address, the nearest first. */
export const findPlaces = (words: string, { longitude, latitude }: Point) =>
  ask<Place[]>('search', { words, longitude, latitude })
