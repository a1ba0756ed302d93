/*
 * Turns a "longitude,latitude" text into an address in parts, or into a drawn map tile of the
 * place.
 */
import type { getAddress } from '@/utils/api/forms'
import { answers, file, textOf, type ReplyTo } from '../answers.ts'
import { drawTile, placeAt } from '../site/map.ts'

const pointOf = (location: unknown) => {
  const [longitude = 0, latitude = 0] = textOf(location).split(',').map(Number)
  return { longitude, latitude }
}

export default answers({
  'GET /erp-api/system/Location/regeo': ({ query }): ReplyTo<typeof getAddress> => {
    const { longitude, latitude } = pointOf(query.location)
    const { address, ad_info } = placeAt(longitude, latitude)
    const { province = '', city = '', district = '' } = ad_info
    // Takes street and house number off the end of the address: 南山区科技路12号 gives 科技路 and 12号. An
    // address with no such ending leaves both empty.
    const [, street = '', number = ''] = /([^市区县]+?)(\d+号)$/.exec(address) ?? []
    const addressComponent = { province, city, district, streetNumber: { street, number } }
    return { regeocode: { formatted_address: address, addressComponent } }
  },
  'GET /api/system/Location/staticmap': ({ query }) => {
    const { longitude, latitude } = pointOf(query.location)
    const tiles = 2 ** 18
    // Web Mercator at zoom 18, where the world is 262,144 tiles wide and high. Longitude 0 and
    // latitude 0 give column and row 131,072; rows grow towards the south.
    const sine = Math.sin((latitude * Math.PI) / 180)
    const column = ((longitude + 180) / 360) * tiles
    const row = (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * tiles
    return file('image/svg+xml', drawTile(18, Math.floor(column), Math.floor(row)))
  },
})
