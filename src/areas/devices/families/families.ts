import type { SupervisoryControl } from '@/utils/api/cameras'
import type { AlarmStatisticsType, EquipmentRealtimeInfo, SiteEquipment } from '@/utils/api/devices'

/** Where a camera's record keeps the address of one of its pictures. */
export type VideoField = Extract<
  keyof SupervisoryControl,
  `h${string}` | 'cabVideo' | 'liftCarVideo' | 'monitorVideo'
>

interface Family {
  /** What the device query calls the family; others may write it in another way. */
  query: string
  type: AlarmStatisticsType
  picture: string
  /** The way to its alarms in the reply. */
  records: string
  /** The alarms' names, and what the calls know them by. */
  alarms: readonly (readonly [text: string, type: string])[]
  /** How many days its trend covers. */
  days: number
  /** Adds up the alarms of a period. */
  totals?: true
  /** What a card shows of the latest values. */
  values?: readonly Value[]
  /** What a card plays. */
  videos: readonly { text: string; field: VideoField }[]
  /** The lists of its cameras. */
  cameras: readonly CameraList[]
}

type Value = readonly [label: string, field: keyof EquipmentRealtimeInfo, none: string]

export interface CameraList {
  text: string
  field: VideoField
  name: keyof SupervisoryControl
  /** Which devices it holds. */
  has: (device: SiteEquipment) => boolean
}

const machineValues: readonly Value[] = [
  ['载重', 'weight', '0T'],
  ['高度', 'height', '0m'],
  ['幅度', 'margin', '0°'],
  ['力矩比', 'moment', '0%'],
  ['转角', 'rotation', '0°'],
  ['倾角', 'dipAngle', '0°'],
  ['风速', 'windSpeed', '0m/S'],
]

const allCameras = (
  field: VideoField = 'hlslowURL',
  name: keyof SupervisoryControl = 'equipmentName',
): CameraList[] => [{ text: '', field, name, has: () => true }]

/** What tells the pages of the five families apart. */
export const families = {
  tower: {
    query: 'TowerCrane',
    type: 'TowerCrane',
    picture: 'tower',
    records: 'towerCraneRecords',
    alarms: [
      ['重量告警', 'WeightLimitAlarm'],
      ['幅度告警', 'MarginLimitAlarm'],
      ['力矩告警', 'MomentLimitAlarm'],
      ['高度告警', 'HeightLimitAlarm'],
      ['碰撞告警', 'CollisionAlarm'],
      ['倾角告警', 'DipAngleAlarm'],
    ],
    days: 7,
    values: machineValues,
    videos: [
      { text: '驾驶室', field: 'cabVideo' },
      { text: '吊钩', field: 'hookVisualizationVideo' },
    ],
    cameras: [
      {
        text: '吊钩可视化',
        field: 'hookVisualizationVideo',
        name: 'hookVisualizationVideoEquipmentName',
        has: ({ supervisoryControl: camera }) => !!camera && !camera.cabVideo,
      },
      {
        text: '驾驶室监控',
        field: 'cabVideo',
        name: 'cabVideoEquipmentName',
        has: ({ supervisoryControl: camera }) => !!camera?.cabVideo,
      },
    ],
  },
  lift: {
    query: 'Elevator',
    type: 'Elevator',
    picture: 'lift',
    records: 'elevatorAlarmRecords',
    alarms: [
      ['人数报警', 'NumberOfPeopleLimitAlarm'],
      ['速度报警', 'SpeedLimitAlarm'],
      ['门锁状态报警', 'GateLockStatusAlarm'],
      ['防坠器报警', 'ParachuteAlarm'],
      ['重量报警', 'WeightLimitAlarm'],
      ['高度报警', 'HeightLimitAlarm'],
      ['倾斜报警', 'DipAngleAlarm'],
    ],
    days: 7,
    values: machineValues,
    videos: [{ text: '轿厢', field: 'liftCarVideo' }],
    cameras: allCameras('liftCarVideo', 'liftCarVideoEquipmentName'),
  },
  smoke: {
    query: 'Smog',
    type: 'Smog',
    picture: 'smoke',
    records: 'smogAlarmRecords',
    alarms: [
      ['低压报警', '低压报警'],
      ['烟雾报警', '烟雾报警'],
      ['报警复位', '报警复位'],
    ],
    days: 7,
    totals: true,
    videos: [{ text: '视频', field: 'monitorVideo' }],
    cameras: allCameras(),
  },
  edge: {
    query: 'Edgeprotection',
    type: 'EdgeProtection',
    picture: 'edge',
    records: 'edgeProtectionAlarmRecords',
    alarms: [
      ['人体接近', 'BodyNear'],
      ['线锁1', 'LineLock1'],
      ['线锁2', 'LineLock2'],
      ['磁锁1', 'CiLock1'],
      ['磁锁2', 'CiLock2'],
      ['SOS求助', 'SosHelp'],
    ],
    days: 30,
    totals: true,
    videos: [{ text: '视频', field: 'hlslowURL' }],
    cameras: allCameras(),
  },
  unloading: {
    query: 'Unload',
    type: 'Unload',
    picture: 'unloading',
    records: 'unloadAlarmRecords',
    alarms: [
      ['重量报警', 'weightA'],
      ['偏置值报警', 'biasA'],
      ['欠压告警', 'alarmBa'],
    ],
    days: 30,
    totals: true,
    videos: [{ text: '视频', field: 'hlshighURL' }],
    cameras: allCameras(),
  },
} satisfies Record<string, Family>

export type FamilyName = keyof typeof families

export const familyOf = (name: FamilyName): Family => families[name]
