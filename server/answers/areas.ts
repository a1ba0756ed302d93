import { answers, textOf } from '../answers.ts'
import { placeAt } from '../site/map.ts'
import { districtAt, regionOf, regionsBelow } from '../site/regions.ts'

export default answers({
  'POST /apix/area/list': ({ body }) =>
    regionsBelow(textOf(body.parentId)).map(({ code, name }) => ({ areaCode: code, areaName: name })),
  'POST /app-api/appDict/city': ({ body }) => {
    // Some forms read the `id` and some the `parentId`; both hold the region's own code.
    const [province, city, county] = (regionOf(textOf(body.id)) ?? []).map(({ code, name }) => [
      { id: code, parentId: code, name },
    ])
    return province ? [{ province, city, county }] : []
  },
  'GET /app-api/appDict/restapi_amap': ({ query }) => {
    const [longitude = 0, latitude = 0] = textOf(query.location).split(',').map(Number)
    return {
      regeocode: {
        formattedAddress: placeAt(longitude, latitude).address,
        addressComponent: { adcode: districtAt(longitude, latitude) },
      },
    }
  },
})
