/*
 * Answers the calls about who and what passed the site's gates: today's counts, trends, a ranking
 * of vehicle types, vehicle records and snapshots. Most handlers turn the request body into a time
 * range, fetch the passages of vehicles or people for the caller's current project, and shape them
 * into trend points, ranked rows or one page. The vehicle trend, ranking, records and snapshots
 * share one filter and so deal with entries alone, while today's counts also need the exits.
 * Nothing is stored here; the figures are worked out again on each call.
 */
import dayjs from 'dayjs'
import type {
  CaptureTrendPoint,
  personnel,
  reqCarRecord,
  reqCarTrend,
  reqCarType,
  reqClapRanking,
  reqPersonnelTrend,
  reqRealRecording,
  todayVehicle,
} from '@/utils/api/entrances'
import { answers, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { currentMembership } from '../site/memberships.ts'
import { passagesOf } from '../site/passages.ts'
import { personOf } from '../site/people.ts'
import { photoOf } from '../site/photos.ts'
import { timeText } from '../site/time.ts'
import { vehiclePassages, vehicles } from '../site/vehicles.ts'

/**
 * Both ends are in milliseconds. A missing start becomes 0 and a missing end becomes now, so a
 * body without times covers everything up to the present.
 */
const rangeOf = ({ body }: Ask): [from: number, to: number] => [
  body.startTime ? dayjs(textOf(body.startTime)).valueOf() : 0,
  body.endTime ? dayjs(textOf(body.endTime)).valueOf() : Date.now(),
]
const today = (): [from: number, to: number] => [dayjs().startOf('day').valueOf(), Date.now()]

/** Only the first site has a gate for vehicles. */
const vehiclesAt = ({ me }: Ask, range: [number, number]) =>
  currentMembership(me)?.projectId === '2001' ? vehiclePassages(...range) : []
/**
 * Exits are left out, so a vehicle that came and went counts once. The plate matches on any part
 * of it, the type only as a whole.
 */
const vehiclesIn = (ask: Ask) =>
  vehiclesAt(ask, rangeOf(ask)).filter(
    ({ vehicle, inOrOut }) =>
      inOrOut === 'IN' &&
      vehicle.plate.includes(textOf(ask.body.plateNo)) &&
      (!ask.body.vehicleType || vehicle.type === ask.body.vehicleType),
  )
const peopleAt = ({ me }: Ask, range: [number, number]) =>
  passagesOf(currentMembership(me)?.projectId, ...range)

/** How many there were on each day of the range, or in each hour of a single one. */
function trend(times: readonly number[], [from, to]: [number, number]): CaptureTrendPoint[] {
  // A span of more than 24 hours (86,400,000 ms) is counted by day, a shorter or equal one by
  // hour: midnight to 23:59 gives names such as '08:00', a week gives names such as '03-15'.
  const [unit, form] = to - from > 86_400_000 ? (['day', 'MM-DD'] as const) : (['hour', 'HH:00'] as const)
  const points = new Map<string, number>()
  // Zero points begin at most 30 days before today. Without this bound a start of 0 would lay one
  // point for each day since 1970.
  const start = Math.max(from, dayjs().subtract(30, 'days').startOf('day').valueOf())
  // Laying the zeros first keeps quiet days or hours in the result and fixes the order, since a
  // Map keeps its insertion order. Asked at 10:30 for today from midnight, the loop lays 00:00 to
  // 10:00 and stops at now.
  for (let at = dayjs(start); at.valueOf() <= Math.min(to, Date.now()); at = at.add(1, unit))
    points.set(at.format(form), 0)
  for (const time of times) {
    const name = dayjs(time).format(form)
    // A time may fall on a name that got no zero. From Monday 18:00 to Wednesday 09:00 the loop
    // lays only Monday and Tuesday, so Wednesday's point is added by its first passage.
    points.set(name, (points.get(name) ?? 0) + 1)
  }
  return [...points].map(([time, total]) => ({ time, total }))
}

const page = <T>(rows: readonly T[], { body }: Ask) => ({ records: slice(rows, body), total: rows.length })

export default answers({
  'POST /project-api/v3/project/equipment/info': (ask): ReplyTo<typeof todayVehicle> => {
    // Whatever is not 'IN' counts as having left: 10 passages with 6 entries give 6 - 4 = 2
    // vehicles on site.
    const passed = vehiclesAt(ask, today())
    const came = passed.filter(({ inOrOut }) => inOrOut === 'IN').length
    return {
      todayInNum: came,
      curInSiteNum: came - (passed.length - came),
      todayPersonnelNum: peopleAt(ask, today()).length,
    }
  },
  'POST /project-api/v3/project/equipment/get-personnel-trend': (ask): ReplyTo<typeof reqPersonnelTrend> =>
    trend(
      peopleAt(ask, rangeOf(ask)).map(({ time }) => time),
      rangeOf(ask),
    ),
  'POST /project-api/v3/project/equipment/get-vehicle-trend': (ask): ReplyTo<typeof reqCarTrend> =>
    trend(
      vehiclesIn(ask).map(({ time }) => time),
      rangeOf(ask),
    ),
  'GET /project-api/v3/project/equipment/get-vehicle-type': (): ReplyTo<typeof reqCarType> => [
    ...new Set(vehicles.map(({ type }) => type)),
  ],
  'POST /project-api/v3/project/equipment/get-vehicle-type-ranking': (
    ask,
  ): ReplyTo<typeof reqClapRanking> => {
    const all = vehiclesIn(ask)
    // Types come from the entries themselves, so without entries the list is empty and the
    // division by all.length is never reached. With 3 of 8 entries the percentage is the text
    // '37.5'.
    return [...new Set(all.map(({ vehicle }) => vehicle.type))]
      .map((vehicleType) => {
        const number = all.filter(({ vehicle }) => vehicle.type === vehicleType).length
        return { vehicleType, number, percentage: ((100 * number) / all.length).toFixed(1) }
      })
      .sort((one, other) => other.number - one.number)
  },
  'POST /project-api/v3/project/equipment/query-vehicle-record': (ask): ReplyTo<typeof reqCarRecord> => {
    const all = vehiclesIn(ask)
    const rows = [...new Set(all.map(({ vehicle }) => vehicle))].map((vehicle) => {
      // Passages are matched by the vehicle object, not by its plate. lastTime below takes the
      // first of them, which relies on the passages coming newest first.
      const own = all.filter((passage) => passage.vehicle === vehicle)
      return {
        plateNo: vehicle.plate,
        vehicleType: vehicle.type,
        num: own.length,
        lastTime: timeText(own[0]?.time),
      }
    })
    return page(
      rows.sort((one, other) => other.num - one.num),
      ask,
    )
  },
  'POST /project-api/v3/project/equipment/query-vehicle-snapshot': (ask): ReplyTo<typeof reqRealRecording> =>
    page(
      vehiclesIn(ask).map(({ vehicle, time }) => ({
        // The camera missed some.
        img: time % 7 ? photoOf('gate', (time % 9) + 1) : '',
        plateNo: vehicle.plate,
        dateTime: timeText(time),
      })),
      ask,
    ),
  'POST /project-api/v3/project/equipment/query-personnel-snapshot': (ask): ReplyTo<typeof personnel> =>
    page(
      peopleAt(ask, rangeOf(ask)).map(({ member, time }) => ({
        img: personOf(member.personId)?.avater,
        plateNo: personOf(member.personId)?.name ?? '',
        dateTime: timeText(time),
      })),
      ask,
    ),
})
