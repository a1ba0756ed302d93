import { deviceKinds, devices, type Device } from './devices.ts'
import { ago } from './time.ts'

export interface Alarm {
  id: string
  device: Device
  /** What went wrong, in words. */
  text: string
  at: number
}

/** The newest first. */
export const alarms: Alarm[] = []

type Listener = (alarm: Alarm) => void
const listeners: Listener[] = []
/** Adds what a subsystem does about an alarm. */
export const onAlarm = (listener: Listener) => void listeners.push(listener)

function add(device: Device, text: string, at: number): Alarm {
  const alarm = { id: String(80_001 + alarms.length), device, text, at }
  alarms.unshift(alarm)
  return alarm
}

/** Something happens on the site, now. */
export function raiseAlarm(device: Device, text: string): Alarm {
  const alarm = add(device, text, Date.now())
  for (const tell of listeners) tell(alarm)
  return alarm
}

const without: Partial<Record<Device['kind'], string>> = {
  AIImage: '发现人员未戴安全帽',
  EdgeProtection: '防护栏被移开',
  Camera: '画面被遮挡',
}

/** What a device complains about: its first value that has a limit, just above it. */
export function complaintOf({ kind }: Device): string {
  const measures = Object.values(deviceKinds[kind].measures)
  const over = measures.find(({ limit }) => limit !== undefined)
  if (!over?.limit) return without[kind] ?? '设备离线'
  return `${over.name} ${Number((over.limit * 1.04).toFixed(2))}${over.unit}，超过限值 ${over.limit}${over.unit}`
}

/* The last two weeks, so that lists and statistics have something to show. */
const prone = devices.filter(({ kind }) => kind !== 'WaterMeter' && kind !== 'ElectricMeter')
for (let at = 40; at > 0; at--) {
  const device = prone[(at * 7) % prone.length]
  if (device) add(device, complaintOf(device), ago({ hours: at * 8, minutes: (at * 13) % 60 }))
}
