import { answers, file, numberOf, textOf } from '../answers.ts'
import { drawTile, findPlaces, placeAt } from '../site/map.ts'

/** The map provider, as `platform/device/map` asks it. */
export default answers({
  'GET /sample/map/:zoom/:column/:row': ({ params }) =>
    file('image/svg+xml', drawTile(numberOf(params.zoom), numberOf(params.column), numberOf(params.row)), {
      'cache-control': 'max-age=3600',
    }),
  'GET /sample/map/place': ({ query }) => placeAt(numberOf(query.longitude), numberOf(query.latitude)),
  'GET /sample/map/search': ({ query }) =>
    findPlaces(textOf(query.words), numberOf(query.longitude), numberOf(query.latitude)),
})
