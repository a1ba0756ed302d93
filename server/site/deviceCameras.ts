import type { SupervisoryControl } from '@/utils/api/cameras'
import { devices, type Device, type DeviceKind } from './devices.ts'
import { photoOf, type Scene } from './photos.ts'

/** A camera, as the video gateway knows it. It hangs on a device, or is one itself. */
export interface SiteCamera {
  id: string
  device: Device
  deviceId: string
  channelId: string
  online: boolean
  /** A fixed one doesn't turn. */
  fixed: boolean
  /** Some phones can't decode the newer one. */
  codec: 'H.264' | 'H.265'
}

/** Where a camera's stream plays once the gateway has started it; a crane has a second picture. */
const playAddress = ({ channelId }: SiteCamera, view = 'main') =>
  `/sample/live/${channelId}/${view}/index.m3u8`

/** What the cameras of a kind of device look at, and where its record keeps the addresses. */
const views: Partial<Record<DeviceKind, { scene: Scene; of: (camera: SiteCamera) => SupervisoryControl }>> = {
  TowerCrane: {
    scene: 'site',
    of: (camera) => ({
      hookVisualizationVideo: playAddress(camera),
      hookVisualizationVideoEquipmentName: '吊钩摄像头',
      // Only the first crane looks into its cab.
      ...(camera.device.name.startsWith('1') && {
        cabVideo: playAddress(camera, 'cab'),
        cabVideoEquipmentName: '驾驶室摄像头',
      }),
    }),
  },
  Elevator: {
    scene: 'scaffold',
    of: (camera) => ({ liftCarVideo: playAddress(camera), liftCarVideoEquipmentName: '轿厢摄像头' }),
  },
  Smog: { scene: 'box', of: (camera) => ({ hlslowURL: playAddress(camera) }) },
  EdgeProtection: { scene: 'edge', of: (camera) => ({ hlslowURL: playAddress(camera) }) },
  Unload: {
    scene: 'materials',
    of: (camera) => ({ hlslowURL: playAddress(camera), hlshighURL: playAddress(camera) }),
  },
  DustNoise: { scene: 'site', of: (camera) => ({ hlshighURL: playAddress(camera) }) },
  Camera: {
    scene: 'site',
    of: (camera) => ({ hlslowURL: playAddress(camera), hlshighURL: playAddress(camera) }),
  },
}

/** Devices whose kind has cameras, but not they. */
const without = ['4号塔吊', '生活区2栋烟感', '配电房烟感', '2号楼电梯井口', '东侧围墙扬尘监测点']

export const cameras: SiteCamera[] = devices
  .filter(({ kind, name }) => kind in views && !without.includes(name))
  .map((device) => ({
    id: `cam-${device.id}`,
    device,
    deviceId: `9901060000132000${device.id}`,
    channelId: `9901060000131000${device.id}`,
    online: device.online,
    fixed: device.kind !== 'Camera' || device.name === '西门',
    codec: device.name === '3号楼顶层' ? 'H.265' : 'H.264',
  }))

export const cameraOf = (device: Device) => cameras.find((camera) => camera.device === device)

/** The camera in a device's record. */
export function controlOf(device: Device): SupervisoryControl | null {
  const camera = cameraOf(device)
  const view = views[device.kind]
  if (!camera || !view) return null
  const { id, deviceId, channelId, online, fixed } = camera
  return {
    id,
    deviceId,
    channelId,
    gb28181Uri: `gb28181://${deviceId}/${channelId}`,
    online,
    picUrl: photoOf(view.scene, Number(device.id) % 9),
    category: fixed ? 'gun' : 'dome',
    equipmentName: `${device.name}摄像头`,
    ...view.of(camera),
  }
}
