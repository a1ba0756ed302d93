/*
 * Serves the temperature and humidity of a curing room's device, as a chart of the last day and as
 * a paged record. Both calls get a row of moments from `momentsOf` and ask `sampleOf` for the
 * values at each, so no readings are stored here.
 */
import type { StandardData, recordData } from '@/utils/api/curingRooms'
import { answers, numberOf, refuse, slice, type ReplyTo } from '../answers.ts'
import { deviceOf, momentsOf, sampleOf } from '../site/devices.ts'
import { ago, timeText } from '../site/time.ts'

export default answers({
  'POST /project-api/v3/project/equipment/cur': ({ body }): ReplyTo<typeof StandardData> => {
    const device = deviceOf(body.iotUniqueCode) ?? refuse('没有找到这台设备')
    // Anything other than 'Humidity' is answered with temperature.
    const measure = body.dataType === 'Humidity' ? 'humidity' : 'temperature'
    return momentsOf(ago({ days: 1 }), Date.now(), 60).map((at) => ({
      key: timeText(at),
      value: String(sampleOf(device, at)[measure]),
    }))
  },
  'POST /project-api/v3/project/equipment/reco': ({ body }): ReplyTo<typeof recordData> => {
    const device = deviceOf(body.IotUniqueCode) ?? refuse('没有找到这台设备')
    // The request counts in seconds and the site in milliseconds, hence the factor 1000. A start
    // more than 60 days back is moved up to that limit.
    const from = Math.max(numberOf(body.staTime) * 1000, ago({ days: 60 }))
    // The fallback end, Infinity, stays Infinity when multiplied. Reversing puts the newest moment
    // first, so page one holds the latest records.
    const moments = momentsOf(from, numberOf(body.endTime, Infinity) * 1000, 60).reverse()
    return {
      data: slice(moments, body).map((at) => {
        // Sampling is done for the moments of the requested page alone, while `Total` counts them
        // all. A measure that the device lacks is shown as 0.
        const { temperature = 0, humidity = 0 } = sampleOf(device, at)
        return { equipmentName: device.name, temperature, humidity, time: timeText(at) }
      }),
      Total: moments.length,
    }
  },
})
