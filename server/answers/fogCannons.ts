/*
 * Keeps the switchings of the fog cannons in memory and answers from that one list: a page of the
 * history, whether a cannon is spraying, and the command that turns it on or off. A command enters
 * the history at once but changes the reported state only after the delay.
 */
import type { FogSwitchRecord, FotRecord, queryStatus, querySwitch } from '@/utils/api/fogCannons'
import { answers, numberOf, refuse, slice, type ReplyTo } from '../answers.ts'
import { deviceOf, devicesOf, type Device } from '../site/devices.ts'
import { ago, timeText } from '../site/time.ts'

/** A cannon needs some seconds to build up its pressure, or to let it go. */
const delay = 7000

interface Switched {
  device: Device
  on: boolean
  at: number
}

/** The newest first. The pit's cannon ran every morning for a while; the one at the gate is new. */
const switched: Switched[] = devicesOf('2001', 'Fog')
  .filter(({ name }) => name !== '西门雾炮')
  .flatMap((device) =>
    Array.from({ length: 30 }, (_, back) => [
      { device, on: false, at: ago({ days: back, hours: 2 }) },
      { device, on: true, at: ago({ days: back, hours: 3 }) },
    ]).flat(),
  )
  .sort((one, other) => other.at - one.at)

/**
 * Takes the newest switching that is at least 7 seconds old, so the list must stay newest first.
 * Five seconds after a command the earlier state is still reported. A cannon without switchings
 * counts as off.
 */
const sprays = (device: Device) =>
  switched.find((one) => one.device === device && one.at + delay <= Date.now())?.on ?? false

export default answers({
  'POST /project-api/v3/project/equipment/fogData': ({ body }): ReplyTo<typeof FotRecord> => {
    // The body gives seconds, the list holds milliseconds. Without an end the range stays open.
    const from = numberOf(body.startTime) * 1000
    const to = numberOf(body.endTime, Infinity) * 1000
    const found = switched.filter(
      ({ device, at }) => device === deviceOf(body.iotUniqueCode) && at >= from && at <= to,
    )
    return {
      alarmQueryVos: slice(found, body).map(({ on, at }): FogSwitchRecord => ({
        alarmTime: timeText(at),
        equipmentType: on ? 1 : 0,
        alarmType: '雾炮',
      })),
      total: found.length,
    }
  },
  'GET /project-api/project-video/fogCurrentState/:code': ({ params }): ReplyTo<typeof queryStatus> =>
    sprays(deviceOf(params.code) ?? refuse('没有找到这台设备')) ? 1 : 0,
  'GET /project-api/project-video/fogSwitch/:serial/:on': ({ params }): ReplyTo<typeof querySwitch> => {
    const device = deviceOf(params.serial) ?? refuse('没有找到这台设备')
    if (!device.online) refuse('设备离线，无法控制')
    // Added at the front to keep the order that sprays depends on.
    switched.unshift({ device, on: params.on === 'true', at: Date.now() })
    return true
  },
})
