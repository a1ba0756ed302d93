import { deviceKinds, devices, type Device } from './devices.ts'
import { ago } from './time.ts'

export interface Alarm {
  id: string
  device: Device
  /** As the servers write it: `WeightLimitAlarm`. */
  type: string
  /** What went wrong, in words. */
  text: string
  /** What the device measured; 1 when it only noticed something. */
  value: number
  at: number
}

type Complaint = Pick<Alarm, 'type' | 'text' | 'value'>

/** The newest first. */
export const alarms: Alarm[] = []

type Listener = (alarm: Alarm) => void
const listeners: Listener[] = []
/** Adds what a subsystem does about an alarm. */
export const onAlarm = (listener: Listener) => void listeners.push(listener)

function add(device: Device, complaint: Complaint, at: number): Alarm {
  const alarm = { ...complaint, id: String(80_001 + alarms.length), device, at }
  alarms.unshift(alarm)
  return alarm
}

/** Something happens on the site, now. */
export function raiseAlarm(device: Device, complaint: Partial<Complaint> = {}): Alarm {
  const alarm = add(device, { ...complaintOf(device), ...complaint }, Date.now())
  for (const tell of listeners) tell(alarm)
  return alarm
}

const noticed = (type: string, text: string): Complaint => ({ type, text, value: 1 })
const without: Partial<Record<Device['kind'], Complaint>> = {
  AIImage: noticed('未戴安全帽', '发现人员未戴安全帽'),
  EdgeProtection: noticed('BodyNear', '有人靠近临边'),
  Camera: noticed('画面遮挡', '画面被遮挡'),
}

/** What a device complains about: a value just above its limit. The number tells which, where several have one. */
export function complaintOf({ kind }: Device, number = 0): Complaint {
  const measures = Object.values(deviceKinds[kind].measures).filter(({ limit }) => limit !== undefined)
  const over = measures[number % measures.length]
  if (!over?.limit) return without[kind] ?? noticed('设备离线', '设备离线')
  const value = over.unit === '人' ? over.limit + 1 : Number((over.limit * 1.04).toFixed(2))
  const text = `${over.name} ${value}${over.unit}，超过限值 ${over.limit}${over.unit}`
  return { type: over.alarm, text, value }
}

/* The last two weeks, so that lists and statistics have something to show. */
const prone = devices.filter(({ kind }) => kind !== 'WaterMeter' && kind !== 'ElectricMeter')
for (let at = 40; at > 0; at--) {
  const device = prone[(at * 7) % prone.length]
  if (device) add(device, complaintOf(device, at), ago({ hours: at * 8, minutes: (at * 13) % 60 }))
}
