/*
 * Answers the calls about traced device alarms: the filtered list, one alarm with its linked
 * cameras, the choices for the filters, and locking. Alarms go out through asRow, so the list and
 * the detail show the same fields. The lock state isn't part of an alarm but is looked up in the
 * shared locked collection when a row is built.
 */
import type {
  DeviceAlarm,
  reqAlarmInfo,
  reqAlarmList,
  reqAlarmType,
  reqIndicatorType,
} from '@/utils/api/tracedAlarms'
import { answers, refuse, slice, type Ask, type ReplyTo } from '../answers.ts'
import type { Alarm } from '../site/alarms.ts'
import { deviceKinds } from '../site/devices.ts'
import { projectOf } from '../site/projects.ts'
import { timeText } from '../site/time.ts'
import { kindsOf, linkedTo, lock, locked, tracedAlarm, tracedAlarms } from '../site/tracedAlarms.ts'

const hour = 3_600_000
const mark = (is: boolean) => (is ? 'Y' : 'N')

/**
 * The type name is the alarm's text up to its first space, with 超限 added unless the value is 1:
 * 'PM10 180' with value 180 becomes 'PM10超限'. An alarm counts as tracked for its first hour.
 */
const asRow = (alarm: Alarm): DeviceAlarm => ({
  id: alarm.id,
  alarmtypeName: alarm.text.replace(/ .*/, '') + (alarm.value === 1 ? '' : '超限'),
  alarmtime: timeText(alarm.at),
  projectName: projectOf(alarm.device.projectId)?.name ?? '',
  equipmentName: alarm.device.name,
  isLock: mark(locked.has(alarm)),
  isTracking: mark(Date.now() - alarm.at < hour),
})

const asked = (id: unknown) => tracedAlarm(id) ?? refuse('报警不存在')
/**
 * Makes both lock calls from one function; an unknown alarm is refused before lock is reached.
 */
const lockWith =
  (on: boolean) =>
  ({ body }: Ask) =>
    lock(asked(body.qvDeviceAlarmId), on)

export default answers({
  'POST /project-api/qvDeviceAlarm/list': ({ body }): ReplyTo<typeof reqAlarmList> => {
    // The time filter compares beginnings of text, so a createTime of just a date matches that
    // whole day. An empty or missing filter lets everything through.
    const found = tracedAlarms(body.projectId, body.statisticalperiodtype).filter(
      ({ device, type, at }) =>
        timeText(at).startsWith(String(body.createTime ?? '')) &&
        (!body.devicetype || device.kind === body.devicetype) &&
        (!body.alarmtype || type === body.alarmtype),
    )
    // The total counts all matches, not just the page.
    return { records: slice(found, body).map(asRow), total: found.length }
  },
  'GET /project-api/qvDeviceAlarm/info/:id': ({ params }): ReplyTo<typeof reqAlarmInfo> => {
    const alarm = asked(params.id)
    // The preset's own id goes out as presetId, beside the ids of the camera it belongs to.
    const videoConfigList = linkedTo(alarm).map(({ id, camera }) => ({
      ChannelId: camera.channelId,
      DeviceId: camera.deviceId,
      presetId: id,
    }))
    return { ...asRow(alarm), videoConfigList }
  },
  'GET /project-api/projectRuleEngine/ruleEngineDictKey/:period': ({
    params,
  }): ReplyTo<typeof reqIndicatorType> =>
    kindsOf(params.period).map((kind) => ({ dictCode: kind, dictName: deviceKinds[kind].name })),
  'GET /project-api/projectRuleEngine/ruleEngineDictItem/:kind': ({
    params,
  }): ReplyTo<typeof reqAlarmType> => {
    // The type choices are drawn from alarms of project 2001, real-time and period together, so a
    // type without such an alarm isn't offered.
    const found = [...tracedAlarms('2001', 'real-time'), ...tracedAlarms('2001', 'period')]
    // Keyed by type, so a type that occurs many times is offered once, under the name of its last
    // alarm.
    const types = new Map(
      found
        .filter(({ device }) => device.kind === params.kind)
        .map((alarm) => [alarm.type, asRow(alarm).alarmtypeName]),
    )
    return [...types].map(([dictCode, dictName]) => ({ dictCode, dictName }))
  },
  'POST /project-api/qvVideoPreset/vidMonInFo/lockVideo': lockWith(true),
  'POST /project-api/qvVideoPreset/vidMonInFo/unLock': lockWith(false),
})
