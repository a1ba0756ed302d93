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

/** What devices notice without measuring it: the type and the words for it. */
const noticed: Partial<Record<Device['kind'], readonly (readonly [type: string, text: string])[]>> = {
  Elevator: [['GateLockStatusAlarm', '门锁没有关好']],
  Smog: [
    ['低压报警', '电池电压过低'],
    ['报警复位', '报警已复位'],
  ],
  EdgeProtection: [
    ['BodyNear', '有人靠近临边'],
    ['LineLock1', '线锁1松开'],
    ['CiLock1', '磁锁1松开'],
    ['SosHelp', '有人按下求助按钮'],
  ],
  AIImage: [
    ['未佩戴安全帽', '发现人员未佩戴安全帽'],
    ['未穿反光衣', '发现人员未穿反光衣'],
    ['抽烟', '发现人员抽烟'],
    ['打手机', '发现人员边走边打手机'],
  ],
  Camera: [['画面遮挡', '画面被遮挡']],
}

/** What a device complains about: a value just above its limit, or what it noticed. The number tells which. */
function complaintOf({ kind }: Device, number = 0): Complaint {
  const over = Object.values(deviceKinds[kind].measures).flatMap((measure): Complaint[] => {
    const { name, unit, limit, alarm } = measure
    if (!limit) return []
    const value = unit === '人' ? limit + 1 : Number((limit * 1.04).toFixed(2))
    return [{ type: alarm, value, text: `${name} ${value}${unit}，超过限值 ${limit}${unit}` }]
  })
  const others = (noticed[kind] ?? []).map(([type, text]): Complaint => ({ type, text, value: 1 }))
  const all = [...over, ...others]
  return all[number % all.length] ?? { type: '设备离线', text: '设备离线', value: 1 }
}

/* The last month, so that lists and statistics have something to show. Each day a third of the devices complains. */
const prone = devices.filter(({ kind }) => kind !== 'WaterMeter' && kind !== 'ElectricMeter')
for (let at = 30 * 16; at > 0; at--) {
  const device = prone[(at * 7) % prone.length]
  if (device) add(device, complaintOf(device, at), ago({ minutes: at * 90 + ((at * 13) % 60) }))
}
