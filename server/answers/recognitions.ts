/*
 * Turns the alarms of a project's AI cameras into totals by type, a chart over time and a paged
 * list with photos. All three calls go through foundIn, which narrows the alarms to the project's
 * cameras and the asked range. The chart takes the project from the current membership, the other
 * two from the body.
 */
import dayjs from 'dayjs'
import type { ZPJL, ZPTJ, selectAllAlarmZPZS } from '@/utils/api/recognitions'
import { answers, numberOf, slice, type Ask, type ReplyTo } from '../answers.ts'
import { alarms } from '../site/alarms.ts'
import { devicesOf } from '../site/devices.ts'
import { currentMembership } from '../site/memberships.ts'
import { photoOf, type Scene } from '../site/photos.ts'
import { ago, timeText } from '../site/time.ts'

const scenes: Record<string, Scene> = {
  未佩戴安全帽: 'bare',
  未穿反光衣: 'scaffold',
  抽烟: 'materials',
  打手机: 'site',
}

/**
 * The body gives seconds while alarms carry milliseconds. The start is held to the last 30 days,
 * and an end in the future, or the Infinity fallback, comes down to now.
 */
const rangeOf = ({ body }: Ask) => ({
  from: Math.max(numberOf(body.startTime) * 1000, ago({ days: 30 })),
  to: Math.min(numberOf(body.lastTime, Infinity) * 1000, Date.now()),
})

/** What the AI cameras of a project found in the range. */
function foundIn(ask: Ask, project: unknown) {
  const { from, to } = rangeOf(ask)
  const cameras = devicesOf(project, 'AIImage')
  return alarms.filter(({ device, at }) => cameras.includes(device) && at >= from && at <= to)
}

export default answers({
  'POST /project-api/v3/project/equipment/selectCountWZTJ': (ask): ReplyTo<typeof ZPTJ> => {
    const found = foundIn(ask, ask.body.supervise_unique_id)
    // The normal count is derived, not stored: 3 alarms give 120. A type without alarms still gets
    // its row, with 0.
    return [
      { Key: '正常', Value: found.length * 40 },
      ...[...Object.keys(scenes), '有人闯入', '明火报警'].map((Key) => ({
        Key,
        Value: found.filter(({ type }) => type === Key).length,
      })),
    ]
  },
  'POST /project-api/v3/project/equipment/selectAllAlarmZPZS': (ask): ReplyTo<typeof selectAllAlarmZPZS> => {
    const found = foundIn(ask, currentMembership(ask.me)?.projectId)
    const { from, to } = rangeOf(ask)
    // A range of exactly 24 hours still counts by hour; anything longer counts by day.
    const [unit, form] =
      to - from > 86_400_000 ? (['day', 'YYYY-MM-DD'] as const) : (['hour', 'YYYY-MM-DD HH:00:00'] as const)
    const points = []
    // Starting at the beginning of the unit keeps the last, partly covered one: from 10:30 to
    // 12:10 gives points for 10, 11 and 12 o'clock.
    for (let at = dayjs(from).startOf(unit); at.valueOf() <= to; at = at.add(1, unit)) {
      const date = at.format(form)
      // An alarm belongs to a point when both format to the same text, so both sides must use the
      // same form.
      const count = (type: string) =>
        found.filter((alarm) => alarm.type === type && dayjs(alarm.at).format(form) === date).length
      points.push({
        date,
        wpdaqm: count('未佩戴安全帽'),
        wcfgy: count('未穿反光衣'),
        cy: count('抽烟'),
        dsj: count('打手机'),
      })
    }
    return points
  },
  'POST /project-api/v3/project/equipment/selectCountZPJL': (ask): ReplyTo<typeof ZPJL> => {
    const found = foundIn(ask, ask.body.supervise_unique_id).filter(
      ({ type }) => !ask.body.snapType || type === ask.body.snapType,
    )
    // The total is taken before the page is cut. The photo number stays within 1 to 9: id 18 gives
    // 1, id 26 gives 9.
    return {
      total: found.length,
      zpjl: slice(found, ask.body).map(({ id, type, at }) => ({
        picFeatures: photoOf(scenes[type] ?? 'site', (Number(id) % 9) + 1),
        alarm: type,
        zptime: timeText(at),
      })),
    }
  },
})
