/*
 * Answers questions about regions and places: the regions below a given one, the chain from
 * province to county for a code, and the address and district code of a point on the map.
 */
import type { area, city as cityOf, loat } from '@/utils/api/areas'
import { answers, textOf, type ReplyTo } from '../answers.ts'
import { placeAt } from '../site/map.ts'
import { districtAt, regionOf, regionsBelow } from '../site/regions.ts'

export default answers({
  'POST /apix/area/list': ({ body }): ReplyTo<typeof area> =>
    regionsBelow(textOf(body.parentId)).map(({ code, name }) => ({ areaCode: code, areaName: name })),
  'POST /app-api/appDict/city': ({ body }): ReplyTo<typeof cityOf> => {
    // Some forms read the `id` and some the `parentId`; both hold the region's own code.
    const rows = regionOf(textOf(body.id))?.map(({ code, name }) => [{ id: code, parentId: code, name }])
    // Each level is a list with a single entry, province first. A code that stops at the province
    // leaves city and county as empty lists.
    const [province = [], city = [], county = []] = rows ?? []
    return rows ? [{ province, city, county }] : []
  },
  'GET /app-api/appDict/restapi_amap': ({ query }): ReplyTo<typeof loat> => {
    // The location is one text with the longitude first, so `116.4,39.9` gives 116.4 and 39.9.
    const [longitude = 0, latitude = 0] = textOf(query.location).split(',').map(Number)
    return {
      regeocode: {
        formattedAddress: placeAt(longitude, latitude).address,
        addressComponent: { adcode: districtAt(longitude, latitude) },
      },
    }
  },
})
