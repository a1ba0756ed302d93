import { projectOf } from './projects.ts'

/** What a kind of device measures, and between which values it moves. */
interface Measure {
  name: string
  unit: string
  from: number
  to: number
  /** From here on it is an alarm. */
  limit?: number
  /** The alarm's type, as the servers write it. */
  alarm: string
}

const measure = (
  name: string,
  unit: string,
  from: number,
  to: number,
  limit?: number,
  alarm = name,
): Measure => ({ name, unit, from, to, limit, alarm })

/** The kinds of devices by the codes that the servers use. */
export const deviceKinds = {
  TowerCrane: {
    name: '塔吊',
    measures: {
      weight: measure('载重', 'T', 0, 5.4, 6, 'WeightLimitAlarm'),
      height: measure('高度', 'm', 12, 68, 72, 'HeightLimitAlarm'),
      margin: measure('幅度', 'm', 4, 52, 55, 'MarginLimitAlarm'),
      moment: measure('力矩比', '%', 8, 82, 90, 'MomentLimitAlarm'),
      rotation: measure('转角', '°', 0, 359),
      dipAngle: measure('倾角', '°', 0.1, 1.2, 2, 'DipAngleAlarm'),
      windSpeed: measure('风速', 'm/s', 1, 8.6, 10.8),
    },
  },
  Elevator: {
    name: '升降机',
    measures: {
      weight: measure('载重', 'T', 0, 1.7, 2, 'WeightLimitAlarm'),
      height: measure('高度', 'm', 0, 66, 70, 'HeightLimitAlarm'),
      speed: measure('速度', 'm/s', 0, 0.6, 0.75, 'SpeedLimitAlarm'),
      people: measure('人数', '人', 0, 8, 9, 'NumberOfPeopleLimitAlarm'),
    },
  },
  DustNoise: {
    name: '扬尘噪音',
    measures: {
      pm25: measure('PM2.5', 'μg/m³', 22, 68, 75),
      pm10: measure('PM10', 'μg/m³', 40, 132, 150),
      noise: measure('噪音', 'dB', 48, 68, 70),
      temperature: measure('温度', '°C', 4, 16),
      humidity: measure('湿度', '%', 45, 82),
      windSpeed: measure('风速', 'm/s', 0.4, 7),
    },
  },
  Smog: {
    name: '烟感',
    measures: {
      smog: measure('烟雾浓度', '%', 0, 2, 5, '烟雾报警'),
      voltage: measure('电压', 'V', 3.1, 3.6),
    },
  },
  EdgeProtection: { name: '临边防护', measures: { voltage: measure('电压', 'V', 3.2, 4.1) } },
  Unload: {
    name: '卸料平台',
    measures: {
      weight: measure('载重', 'T', 0, 0.9, 1, 'weightA'),
      bias: measure('偏斜', '°', 0, 1.8, 3, 'biasA'),
    },
  },
  AIImage: { name: 'AI识别', measures: {} },
  SmartHelmet: {
    name: '智能安全帽',
    measures: { temperature: measure('体温', '°C', 36.1, 36.9, 37.3), power: measure('电量', '%', 32, 96) },
  },
  Pit: { name: '深基坑', measures: { shift: measure('位移', 'mm', 0.4, 2.6, 5) } },
  Fog: { name: '雾炮', measures: { pressure: measure('水压', 'MPa', 0.3, 0.6) } },
  Humiture: {
    name: '标养室',
    measures: { temperature: measure('温度', '°C', 18.6, 21.2, 22), humidity: measure('湿度', '%', 95, 98) },
  },
  WaterMeter: { name: '水表', measures: { flow: measure('流量', 'm³/h', 0.2, 6) } },
  ElectricMeter: { name: '电表', measures: { power: measure('功率', 'kW', 18, 164) } },
  Camera: { name: '摄像头', measures: {} },
} satisfies Record<string, { name: string; measures: Record<string, Measure> }>

export type DeviceKind = keyof typeof deviceKinds

export interface Device {
  id: string
  projectId: string
  kind: DeviceKind
  name: string
  /** On its type plate. */
  serial: string
  /** What the platform asks for its values by. */
  iotCode: string
  online: boolean
}

/** Where they stand in the first project; a name in brackets is offline. */
const places: Record<DeviceKind, string> = {
  TowerCrane: '1号塔吊 2号塔吊 3号塔吊 (4号塔吊)',
  Elevator: '1号楼升降机 2号楼升降机 (3号楼升降机)',
  DustNoise: '西门扬尘监测点 (东侧围墙扬尘监测点)',
  Smog: '木工加工棚烟感 生活区1栋烟感 生活区2栋烟感 材料库烟感 (配电房烟感)',
  EdgeProtection: '3号楼五层洞口 3号楼六层临边 2号楼电梯井口',
  Unload: '2号楼八层卸料平台 3号楼六层卸料平台',
  AIImage: '西门AI相机 钢筋加工区AI相机 塔吊AI相机',
  SmartHelmet: '安全帽01 安全帽02 安全帽03 安全帽04 (安全帽05)',
  Pit: '基坑东侧J-07 基坑南侧J-12',
  Fog: '西门雾炮 基坑雾炮 (围墙喷淋)',
  Humiture: '标养室',
  WaterMeter: '生活区水表 施工区水表',
  ElectricMeter: '办公区电表 塔吊专用电表 施工区电表',
  Camera: '西门 东门 钢筋加工区 3号楼顶层 基坑全景 (材料堆场)',
}

let lastId = 6000
const placed = (projectId: string, kind: DeviceKind, names: string): Device[] =>
  names.split(' ').map((name) => {
    const id = String(++lastId)
    return {
      id,
      projectId,
      kind,
      name: name.replace(/[()]/g, ''),
      serial: `KS${kind.slice(0, 2).toUpperCase()}${id}`,
      iotCode: `iot-${id}`,
      online: !name.startsWith('('),
    }
  })

export const devices: Device[] = [
  ...Object.entries(places).flatMap(([kind, names]) => placed('2001', kind as DeviceKind, names)),
  ...placed('2002', 'Pit', '管廊东段监测点 管廊西段监测点'),
  ...placed('2002', 'Camera', '南门 (北门)'),
]

/** The devices of a project, all or those of a kind; some calls write its code in another case. */
export function devicesOf(projectId: unknown, code = '') {
  const project = projectOf(projectId)
  const kind = code.toLowerCase()
  return devices.filter((one) => one.projectId === project?.id && (!kind || one.kind.toLowerCase() === kind))
}

/** A device by whichever of its names a call uses. */
export const deviceOf = (name: unknown) =>
  devices.find(({ id, serial, iotCode }) => [id, serial, iotCode].includes(String(name)))

/** What a device measures at a moment: every value wanders within its range, each device in its own time. */
export function readingOf({ id, kind }: Device, at = Date.now()): Record<string, number> {
  const measures: Record<string, Measure> = deviceKinds[kind].measures
  return Object.fromEntries(
    Object.entries(measures).map(([key, { from, to }], place) => {
      const phase = Number(id) * 1.7 + place * 2.3
      const wave = Math.sin(at / 47_000 + phase) * 0.35 + Math.sin(at / 11_000 + phase * 3) * 0.15 + 0.5
      return [key, Number((from + (to - from) * wave).toFixed(to - from < 5 ? 2 : 1))]
    }),
  )
}

/** What it measured at a past moment, in waves as long as a day. */
export const sampleOf = (device: Device, at: number) => readingOf(device, at / 400)

/** The moments of a range at which a device measures, the oldest first; none lies in the future. */
export function momentsOf(from: number, to: number, minutes: number): number[] {
  const step = minutes * 60_000
  const first = Math.ceil(from / step)
  const last = Math.floor(Math.min(to, Date.now()) / step)
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, at) => (first + at) * step)
}
