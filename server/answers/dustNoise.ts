/*
 * Serves the dust and noise stations of the caller's project: their latest values, trends, history
 * and alarms. Measurements are computed by `sampleOf` for a given moment, so the trend and history
 * calls first choose moments and then sample them. Alarms come from the shared list, filtered by
 * station, time and type. `rangeOf` limits the time of all these calls in the same way.
 */
import type {
  DustNoiseAlarm,
  DustNoiseSample,
  deviceAlarmTotalList,
  deviceAlarmTypeTotal,
  noiseDataTrend,
  noiseDetail,
  noiseDeviceList,
  noiseHistoricalData,
  noiseVideo,
} from '@/utils/api/dustNoise'
import { answers, numberOf, refuse, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { alarms } from '../site/alarms.ts'
import { controlOf } from '../site/deviceCameras.ts'
import { deviceOf, devicesOf, momentsOf, readingOf, sampleOf, type Device } from '../site/devices.ts'
import { currentMembership } from '../site/memberships.ts'
import { ago, timeText } from '../site/time.ts'

/**
 * The calls name a station in different fields, `equipment_id` or `iotCode`, and all are resolved
 * here; an unknown one is refused.
 */
const stationIn = (name: unknown) => deviceOf(name) ?? refuse('没有找到这台设备')

/**
 * Renames the measures to the fields of the answer, which differ in spelling: `windSpeed` becomes
 * `windspeed` and `pm25` becomes `pm25value`.
 */
const sampled = (station: Device, at: number): DustNoiseSample => {
  const { pm25, pm10, noise, temperature, humidity, windSpeed } = sampleOf(station, at)
  return {
    monitortimeString: timeText(at),
    pm10value: pm10,
    pm25value: pm25,
    noise,
    temperature,
    humidity,
    windspeed: windSpeed,
  }
}

/** The request's range; stations remember a month. */
const rangeOf = (from: unknown, to: unknown) =>
  [Math.max(numberOf(from), ago({ days: 30 })), Math.min(numberOf(to, Infinity), Date.now())] as const

/**
 * An empty type means alarms of all types. Both ends of the range are inclusive, and the station
 * is compared as an object.
 */
const alarmsIn = (station: Device, from: unknown, to: unknown, type = '') => {
  const [start, end] = rangeOf(from, to)
  return alarms.filter(
    (alarm) =>
      alarm.device === station && alarm.at >= start && alarm.at <= end && (!type || alarm.type === type),
  )
}

/**
 * These requests call the page `currentPage`, which is translated here for `slice`. The total is
 * that of all rows, before the cut.
 */
const page = <T>(rows: readonly T[], { body }: Ask) => ({
  rows: slice(rows, { page: body.currentPage, size: body.pageSize }),
  total: rows.length,
})

/**
 * Maps an alarm's type to the sample field that holds the value it was raised for.
 */
const fields: Record<string, keyof DustNoiseAlarm> = {
  PM10: 'pm10value',
  'PM2.5': 'pm25value',
  噪音: 'noise',
}

export default answers({
  'GET /api/project-app/iotDustNoise/projectDeviceList': ({ me }): ReplyTo<typeof noiseDeviceList> =>
    devicesOf(currentMembership(me)?.projectId, 'DustNoise').map(({ id, name, online, iotCode }) => ({
      equName: name,
      online: online ? '在线' : '离线',
      iotCode,
      equId: id,
    })),
  'POST /open-api/supervise/project/equipment/detail': ({ body }): ReplyTo<typeof noiseDetail> => {
    const station = stationIn(body.equipment_id)
    const { pm25, pm10, noise, temperature, humidity, windSpeed } = readingOf(station)
    return {
      realtime: {
        collect_time: timeText(),
        collect_data: {
          PM25Value: pm25,
          PM10Value: pm10,
          Temperature: temperature,
          Humidity: humidity,
          Noise: noise,
          WindSpeed: windSpeed,
        },
      },
    }
  },
  'GET /api/project-app/iotDustNoise/deviceVideoConfig': ({ query }): ReplyTo<typeof noiseVideo> => ({
    supervisoryControl: controlOf(stationIn(query.iotCode)),
  }),
  'POST /api/project-app/iotDustNoise/dataTrend': ({ body }): ReplyTo<typeof noiseDataTrend> => {
    const station = stationIn(body.iotCode)
    // A request for the last 90 days is cut to the last 30, and an end in the future becomes now.
    const [from, to] = rangeOf(body.startTime, body.endTime)
    // A range longer than one day, 86,400,000 milliseconds, takes a step eight times as wide, 240
    // and not 30, which keeps the number of points down. Exactly one day still gets the fine step.
    const isLong = to - from > 86_400_000
    return momentsOf(from, to, isLong ? 240 : 30).map((at) => sampled(station, at))
  },
  'POST /api/project-app/iotDustNoise/deviceInfoData': (ask): ReplyTo<typeof noiseHistoricalData> => {
    const station = stationIn(ask.body.iotCode)
    // Newest moments come first. They are paged before sampling, so values are computed just for
    // the rows that are sent.
    const { rows, total } = page(
      momentsOf(...rangeOf(ask.body.startTime, ask.body.endTime), 30).reverse(),
      ask,
    )
    return { realtimeClickDustNoiseListVos: rows.map((at) => sampled(station, at)), total }
  },
  'POST /api/project-app/iotDustNoise/deviceAlarmTotalList': (ask): ReplyTo<typeof deviceAlarmTotalList> => {
    const { iotCode, startTime, endTime, alarmType } = ask.body
    const found = alarmsIn(stationIn(iotCode), startTime, endTime, textOf(alarmType))
    const { rows, total } = page(found, ask)
    // The spread order matters: the sample at the alarm's moment fills all fields, then the
    // alarm's own value replaces the one concerned. A 'PM2.5' alarm with the value 80 thus shows
    // 80 in `pm25value`, whatever the sample says. A type missing from `fields` adds a field under
    // its own name.
    return {
      realtimeClickDustNoiseListVos: rows.map(({ device, type, value, at }) => ({
        ...sampled(device, at),
        alarm: ` ${type}报警`,
        [fields[type] ?? type]: value,
      })),
      total,
    }
  },
  'GET /api/project-app/iotDustNoise/deviceAlarmTypeTotal': ({
    query,
  }): ReplyTo<typeof deviceAlarmTypeTotal> => {
    const { iotCode, startTimeMillisecond, endTimeMillisecond } = query
    // Each count filters the alarm list anew for one type, over the same station and range. The
    // types must be spelled exactly as the alarms carry them, or the count is 0.
    const count = (type: string) =>
      alarmsIn(stationIn(iotCode), startTimeMillisecond, endTimeMillisecond, type).length
    return {
      pm25AlarmScale: count('PM2.5'),
      pm10AlarmScale: count('PM10'),
      noiseAlarmScale: count('噪音'),
    }
  },
})
