/*
 * Answers the calls about site equipment: which devices there are, what they last measured, and
 * how many alarms they raised by day or period. Handlers first choose devices, by the project in
 * the request or by the caller's current one, then pick the alarms of those devices from the
 * shared alarm list and count or page them. Loading the module also subscribes to new alarms and
 * posts each to the project's conversation.
 */
import dayjs from 'dayjs'
import type {
  AlarmTrendDay,
  DeviceAlarmRecord,
  EdgeTrendDay,
  EquipmentRealtimeInfo,
  SiteEquipment,
  alarmTop,
  doris,
  edlast7days,
  equipment,
  getAlarmRecord,
  getAlarmTrend,
  unloadAlarmTrend,
} from '@/utils/api/devices'
import type { equipmentOnline } from '@/utils/api/projects'
import { answers, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { alarms, onAlarm, type Alarm } from '../site/alarms.ts'
import { controlOf } from '../site/deviceCameras.ts'
import { deviceKinds, devicesOf, readingOf, type Device, type DeviceKind } from '../site/devices.ts'
import { conversationsOf } from '../site/messagingDialogs.ts'
import { currentMembership } from '../site/memberships.ts'
import { speak } from '../site/messagingNews.ts'
import { timeText } from '../site/time.ts'

/**
 * The person whose conversations are searched for the project and in whose name alarms are posted
 * there.
 */
const safetyOfficer = 1008

/** The site hears of an alarm where it talks. */
onAlarm(({ device, text }) => {
  // The first of the officer's conversations that belongs to the device's project is used. If
  // there is none, the alarm is not announced.
  const group = conversationsOf(safetyOfficer).find(({ projectId }) => projectId === device.projectId)
  if (group) speak(group, safetyOfficer, { msg: { text: `<p>【告警】${device.name}：${text}</p>` } })
})

/**
 * Days are compared as text in the server's local time zone, so the keys of `lastDays` and of an
 * alarm's time must both come from here.
 */
const dayOf = (time: number) => dayjs(time).format('YYYY-MM-DD')
/**
 * Oldest day first, today last: for a count of 7, the first entry goes back 6 days and the seventh
 * goes back 0.
 */
const lastDays = (count: number) =>
  Array.from({ length: count }, (_, at) =>
    dayOf(
      dayjs()
        .subtract(count - 1 - at, 'days')
        .valueOf(),
    ),
  )

const asEquipment = (device: Device): SiteEquipment => ({
  id: device.id,
  equipmentName: device.name,
  equipmentSn: device.serial,
  iotUniqueCode: device.iotCode,
  isDeviceOnline: device.online,
  gb28181Uri: controlOf(device)?.gb28181Uri,
  supervisoryControl: controlOf(device),
})

/** Its values with their units, as a device sent them last. */
function infoOf(device: Device): EquipmentRealtimeInfo | null {
  // Alarms hold the device itself, so this compares objects and not ids.
  const own = alarms.filter((alarm) => alarm.device === device)
  const { measures } = deviceKinds[device.kind]
  // An offline device is shown as of three hours ago. The reading and `monitorTime` share this
  // moment, so they agree with each other.
  const at = device.online ? Date.now() : dayjs().subtract(3, 'hours').valueOf()
  const reading = readingOf(device, at)
  // Days without an alarm are left out of `alarms`, unlike in `trendOf`, which keeps them as
  // zeros. Each measure becomes one text, so a value of 25 with the unit 'm' gives '25m'. For
  // other kinds than 'Smog' the last spread is of false and adds no field.
  return {
    deviceName: device.name,
    monitorTime: timeText(at),
    alarms: lastDays(7)
      .map((time) => ({ time, total: own.filter((alarm) => dayOf(alarm.at) === time).length }))
      .filter(({ total }) => total),
    ...Object.fromEntries(
      Object.entries(measures).map(([key, { unit }]) => [key, `${reading[key]}${unit}`] as const),
    ),
    ...(device.kind === 'Smog' && { monitorVideo: controlOf(device)?.hlslowURL }),
  }
}

/**
 * An empty name search matches every device that the project and type let through.
 */
const asked = ({ body }: Ask) =>
  devicesOf(body.supervise_unique_id, textOf(body.equipment_type)).filter(({ name }) =>
    name.includes(textOf(body.equipment_name)),
  )

/**
 * Relies on `devicesOf` handing out the same objects that the alarms refer to; copies would match
 * nothing.
 */
const alarmsOf = (devices: readonly Device[]) => alarms.filter(({ device }) => devices.includes(device))

/** The statistics name no project: they are those of the one that the person has chosen. */
const own = ({ me }: Ask, kind: unknown) => devicesOf(currentMembership(me)?.projectId, textOf(kind))

/**
 * Each period is a calendar unit and how many of them to go back: 上周 is one week before the
 * current week.
 */
const periods: Record<string, [unit: 'day' | 'week' | 'month', back: number]> = {
  今日: ['day', 0],
  昨日: ['day', 1],
  本周: ['week', 0],
  上周: ['week', 1],
  本月: ['month', 0],
  上月: ['month', 1],
}

/** A week begins on Monday. */
const beginningOf = (unit: 'day' | 'week' | 'month', back: number) =>
  unit === 'week'
    ? dayjs().subtract(1, 'day').startOf('week').add(1, 'day').subtract(back, 'week')
    : dayjs().subtract(back, unit).startOf(unit)

/**
 * Gives a row for each day, those without alarms included, so a chart has no gaps. `average` is
 * alarms per device as text with two decimals: 5 alarms on 2 devices give '2.50'. With no devices
 * the divisor is 1, which yields '0.00' and not 'NaN'.
 */
function trendOf(devices: readonly Device[], days: number): AlarmTrendDay[] {
  const found = alarmsOf(devices)
  return lastDays(days).map((time) => {
    const total = found.filter(({ at }) => dayOf(at) === time).length
    return { time, total, average: (total / (devices.length || 1)).toFixed(2) }
  })
}

/**
 * The field under which the answer carries its records depends on the kind of device. A kind that
 * is not here uses its own name as the field.
 */
const recordKeys: Record<string, string> = {
  TowerCrane: 'towerCraneRecords',
  Elevator: 'elevatorAlarmRecords',
  Smog: 'smogAlarmRecords',
  EdgeProtection: 'edgeProtectionAlarmRecords',
  Unload: 'unloadAlarmRecords',
}

/** Edge protection has a field for each sensor: the alarm's type, with a small letter at its beginning. */
const asRecord = ({ id, device, type, text, at }: Alarm): DeviceAlarmRecord & { id: string } => ({
  id,
  deviceName: device.name,
  iotUniqueCode: device.iotCode,
  recordTime: timeText(at),
  ...(device.kind === 'EdgeProtection'
    ? { bodyNear: '正常', lineLock1: '正常', [type.charAt(0).toLowerCase() + type.slice(1)]: '异常' }
    : { alarm: text }),
})

export default answers({
  'POST /app-api/project-equipment/new/online-device': ({ body }): ReplyTo<typeof equipmentOnline> =>
    (Object.keys(deviceKinds) as DeviceKind[]).map((typeCode) => ({
      typeCode,
      total: devicesOf(body.projectId, typeCode).filter(({ online }) => online).length,
    })),

  'POST /open-api/supervise/project/equipment/query': (ask): ReplyTo<typeof equipment.queryDevice> =>
    asked(ask).map(asEquipment),
  'POST /open-api/supervise/project/equipment/doris/appQuery': (ask): ReplyTo<typeof doris.queryDevice> =>
    asked(ask).map((device) => ({ ...asEquipment(device), info: infoOf(device) })),
  'POST /open-api/supervise/project/equipment/query-online-status': () => true,

  'GET /project-api/v3/project/equipment/alarm-top': (ask): ReplyTo<typeof alarmTop> => {
    const { query } = ask
    // A missing or unknown period counts as today.
    const [unit, back] = periods[query.time ?? ''] ?? ['day', 0]
    // By default dayjs begins a week on Sunday, so `beginningOf` goes back a day before it takes
    // the week's start. On Sunday the 14th it steps to Saturday the 13th, whose week starts on the
    // 7th, and one day more gives Monday the 8th. Without that step, Sunday would fall into the
    // next week.
    const start = beginningOf(unit, back)
    const end = start.add(1, unit)
    const devices = own(ask, query.type)
    // The end is exclusive: an alarm at exactly midnight belongs to the period that begins then,
    // and to no other.
    const found = alarmsOf(devices).filter(({ at }) => at >= start.valueOf() && at < end.valueOf())
    // Counts follow the order of the devices, zeros included, and carry no name.
    return devices.map((device) => ({
      alarmCount: found.filter((alarm) => alarm.device === device).length,
    }))
  },
  'GET /project-api/v3/project/equipment/alarm-trend': (ask): ReplyTo<typeof getAlarmTrend> =>
    trendOf(own(ask, ask.query.type), 7),
  'GET /project-api/v3/project/equipment/unload-alarm-trend': (ask): ReplyTo<typeof unloadAlarmTrend> =>
    trendOf(own(ask, 'Unload'), 30),
  'POST /project-api/v3/project/equipment/edlast-7days-statistic-data': ({
    body,
  }): ReplyTo<typeof edlast7days> =>
    trendOf(devicesOf(body.supervise_unique_id, 'EdgeProtection'), 30).map(
      ({ time, total, average }): EdgeTrendDay => ({
        Key: time,
        Value: body.type === '平均报警次数' ? average : total,
      }),
    ),
  'POST /project-api/v3/project/equipment/query-alarm-record': ({ body }): ReplyTo<typeof getAlarmRecord> => {
    const kind = textOf(body.equipment_type)
    // Alarm type and device code each narrow the search only when given.
    const found = alarmsOf(devicesOf(body.project_id, kind)).filter(
      ({ device, type }) =>
        (!body.alarm_type || type === body.alarm_type) &&
        (!body.iotUniqueCode || device.iotCode === body.iotUniqueCode),
    )
    // The page is cut after filtering, and the total below counts all matches. In `asRecord` the
    // alarm's own sensor must come after the 正常 defaults, or they would overwrite its 异常.
    const page = slice(found, { page: body.pageNo, size: body.pageSize })
    return {
      alarmRecordTotal: found.length,
      AlarmRecord: { [recordKeys[kind] ?? kind]: page.map(asRecord) },
    }
  },
})
