import { areaList } from '@vant/area-data'

/* The country's provinces, cities and districts. A code of six digits holds those of the levels above it. */

export interface Region {
  code: string
  name: string
}

const { province_list: provinces, city_list: cities, county_list: districts } = areaList
const regions = (list: Record<string, string>): Region[] =>
  Object.entries(list).map(([code, name]) => ({ code, name }))

/** What lies right below a region; the code of the country is 100000. */
export function regionsBelow(code: string): Region[] {
  if (code === '100000') return regions(provinces)
  const [list, length] = code.endsWith('0000') ? [cities, 2] : [districts, 4]
  return regions(list).filter((region) => region.code.startsWith(code.slice(0, length)))
}

/** The province, the city and the district that a district's code stands for. */
export function regionOf(code: string): [Region, Region, Region] | undefined {
  const [province, city] = [`${code.slice(0, 2)}0000`, `${code.slice(0, 4)}00`]
  const name = districts[code]
  if (!name) return undefined
  return [
    { code: province, name: provinces[province] ?? '' },
    { code: city, name: cities[city] ?? '' },
    { code, name },
  ]
}

/** The name of a region of any level. */
export const regionName = (code: string): string | undefined =>
  districts[code] ?? cities[code] ?? provinces[code]

/** Where the sample map has its towns: a district and its middle, in GCJ-02. */
const towns: [code: string, longitude: number, latitude: number][] = [
  ['330106', 120.09, 30.21],
  ['330105', 120.15, 30.33],
  ['330110', 119.98, 30.28],
  ['330108', 120.21, 30.2],
  ['330102', 120.18, 30.25],
  ['310117', 121.23, 31.03],
  ['110105', 116.44, 39.92],
  ['440305', 113.93, 22.53],
  ['510107', 104.04, 30.64],
  ['420111', 114.34, 30.5],
  ['610113', 108.95, 34.22],
]

/** The district around a point; far from every town, that of the nearest. */
export function districtAt(longitude: number, latitude: number): string {
  const away = ([, x, y]: (typeof towns)[number]) => (x - longitude) ** 2 + (y - latitude) ** 2
  return towns.reduce((best, town) => (away(town) < away(best) ? town : best))[0]
}
