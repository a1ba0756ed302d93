import { alarms, type Alarm } from './alarms.ts'
import { presets, turn, type Preset } from './cameras.ts'
import { cameras } from './deviceCameras.ts'
import type { DeviceKind } from './devices.ts'

/** What rules watch: single values as they come, or those of a while. */
const periods: Record<string, readonly DeviceKind[]> = {
  'real-time': ['TowerCrane', 'Elevator', 'Unload', 'EdgeProtection', 'Smog', 'AIImage'],
  period: ['DustNoise', 'Humiture', 'Pit'],
}
export const kindsOf = (period: unknown) => periods[String(period)] ?? []

/** The newest first. */
export const tracedAlarms = (projectId: unknown, period: unknown) =>
  alarms.filter(({ device }) => device.projectId === projectId && kindsOf(period).includes(device.kind))

export const tracedAlarm = (id: unknown) => alarms.find((alarm) => alarm.id === String(id))

/** Where the cameras near an alarm look at it from. */
export function linkedTo({ id, device }: Alarm): Preset[] {
  const near = cameras.filter((camera) => !camera.fixed && camera.device.projectId === device.projectId)
  const linked = [0, 1, 2].map((step) => near[(Number(id) + step) % near.length])
  return presets.filter(({ camera, name }) => linked.includes(camera) && name === '默认方位')
}

export const locked = new Set<Alarm>()

/** Turns the alarm's cameras to it, or lets them go. */
export function lock(alarm: Alarm, on: boolean) {
  if (!on) return locked.delete(alarm)
  locked.add(alarm)
  for (const { camera, at } of linkedTo(alarm)) turn(camera, 0, at)
  return true
}
