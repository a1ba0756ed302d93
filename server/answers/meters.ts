/*
 * Answers the requests about water and electricity meters with readings that are calculated, not
 * stored. totalAt gives the counter of a device at any moment, and each consumption is the
 * difference of two such counters, so totals, daily values and records agree with each other. The
 * device is found first through meterIn, which refuses an unknown one.
 */
import dayjs from 'dayjs'
import type {
  electricityDetail,
  electricityRecord,
  electricityTrend,
  waterMeter,
  waterMeterTrend,
} from '@/utils/api/meters'
import { answers, refuse, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { deviceOf, momentsOf, type Device } from '../site/devices.ts'
import { ago } from '../site/time.ts'

/** The meters were fitted at the beginning of last year, and run faster by day than by night. */
const fitted = dayjs().subtract(1, 'year').startOf('year').valueOf()
/**
 * The rate depends on the kind and the id: a water meter with id 3 uses 1.9 × (1 + 3/9), about
 * 2.53 per hour. The two waves make the use uneven, one over 24 hours and one over a longer time.
 * Their steepest falls add up to 3π/12 + 12/61, about 0.98 per hour, which stays below the steady
 * 1, so the counter doesn't run backwards. Larger factors would break that.
 */
function totalAt({ id, kind }: Device, at: number): number {
  const hours = (at - fitted) / 3_600_000
  const perHour = (kind === 'WaterMeter' ? 1.9 : 46) * (1 + (Number(id) % 5) / 9)
  return Number(
    (perHour * (hours + 3 * Math.sin((hours / 12) * Math.PI) + 12 * Math.sin(hours / 61))).toFixed(1),
  )
}

/**
 * A start before the fitting is moved up to it, where the counter stands at zero; earlier hours
 * would be negative.
 */
const usedSince = (device: Device, start: dayjs.Dayjs) =>
  Number((totalAt(device, Date.now()) - totalAt(device, Math.max(fitted, start.valueOf()))).toFixed(1))

const meterIn = ({ body }: Ask) =>
  deviceOf(body.iot_unique_code ?? body.equipmentId) ?? refuse('没有找到这台设备')

/** What was used on each of the last days. */
const daily = (device: Device, days: number) =>
  Array.from({ length: days }, (_, at) => {
    // Oldest day first: with 7 days, position 0 lies 6 days back and position 6 is today.
    const day = dayjs()
      .subtract(days - 1 - at, 'days')
      .startOf('day')
    // For today the end lies in the future, so the reading stops at the present moment.
    const used =
      totalAt(device, Math.min(Date.now(), day.endOf('day').valueOf())) - totalAt(device, day.valueOf())
    return { day: day.format('YYYY-MM-DD'), used: Math.max(0, used).toFixed(2) }
  })

export default answers({
  'POST /project-api/v3/project/equipment/water-meter-basic-statistic-info': (
    ask,
  ): ReplyTo<typeof waterMeter> => {
    const meter = meterIn(ask)
    return {
      todayTotal: usedSince(meter, dayjs().startOf('day')),
      monthTotal: usedSince(meter, dayjs().startOf('month')),
      accumulativeTotal: totalAt(meter, Date.now()),
    }
  },
  'POST /project-api/v3/project/equipment/electric-meter-basic-statistic-info': (
    ask,
  ): ReplyTo<typeof electricityDetail> => {
    const meter = meterIn(ask)
    return {
      yearTotal: usedSince(meter, dayjs().startOf('year')),
      monthTotal: usedSince(meter, dayjs().startOf('month')),
      todayTotal: usedSince(meter, dayjs().startOf('day')),
    }
  },
  'POST /project-api/v3/project/equipment/water-meter/last-30days-statistic-dataNew': (
    ask,
  ): ReplyTo<typeof waterMeterTrend> =>
    daily(meterIn(ask), 30).map(({ day, used }) => ({ time: day, TotalUsedAmount: used })),
  'POST /project-api/v3/project/equipment/electric-meter/last-30days-statistic-dataNew': (
    ask,
  ): ReplyTo<typeof electricityTrend> =>
    daily(meterIn(ask), 7).map(({ day, used }) => ({ Date: day, UsedValue: used })),
  'POST /project-api/v3/project/equipment/deviceRecord': (ask): ReplyTo<typeof electricityRecord> => {
    const meter = meterIn(ask)
    const { dateStart, dateEnd } = ask.body
    // However early the requested start is, records reach back no more than 60 days; without a
    // start the same limit applies.
    const from = Math.max(dateStart ? dayjs(textOf(dateStart)).valueOf() : 0, ago({ days: 60 }))
    const to = dateEnd ? dayjs(textOf(dateEnd)).valueOf() : Date.now()
    const moments = momentsOf(from, to, 6 * 60).reverse()
    // Only the page is turned into readings, while count covers all moments. Times go out in
    // seconds, hence the division by 1000.
    return {
      list: slice(moments, ask.body).map((at) => ({
        MeterReadingTime: at / 1000,
        TotalUsedAmount: totalAt(meter, at),
        EquipmentSn: meter.serial,
      })),
      count: moments.length,
    }
  },
})
