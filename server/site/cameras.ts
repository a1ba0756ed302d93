import type { View } from './clips/scenes.ts'
import { cameras, type SiteCamera } from './deviceCameras.ts'
import type { DeviceKind } from './devices.ts'
import { streams, type Trouble } from './streams/index.ts'

/** What the cameras on devices see. Others look around. */
const sights: Partial<Record<DeviceKind, View>> = {
  TowerCrane: 'hook',
  Elevator: 'lift',
  Smog: 'box',
  EdgeProtection: 'edge',
  Unload: 'materials',
  DustNoise: 'site',
}
export const around: View[] = ['site', 'scaffold', 'rebar', 'pour', 'materials', 'edge']

/** Where a camera looks: it has turned so many steps, and goes on by `step` each second. */
interface Aim {
  at: number
  step: number
  since: number
}
const aims = new Map<SiteCamera, Aim>()

function aimOf(camera: SiteCamera): number {
  const { at, step, since } = aims.get(camera) ?? { at: cameras.indexOf(camera), step: 0, since: 0 }
  return at + step * Math.ceil((Date.now() - since) / 1000)
}

/** Turns a camera until it is told something else; without a step it stands. */
export const turn = (camera: SiteCamera, step: number, at = aimOf(camera)) =>
  void aims.set(camera, { at, step, since: Date.now() })

const steps: Record<string, number> = { left: -1, right: 1, up: 2, down: -2, zoomin: 3, zoomout: -3 }

/** What the gateway tells a camera: where to turn to, until "stop". */
export function order(camera: SiteCamera, command: string) {
  if (!camera.fixed) turn(camera, steps[command] ?? 0)
}

export interface Preset {
  id: string
  camera: SiteCamera
  name: string
  at: number
}

export const presets: Preset[] = []
let lastPreset = 500
/** Keeps where a camera looks now. */
export function addPreset(camera: SiteCamera, name?: string) {
  const id = ++lastPreset
  presets.push({ id: String(id), camera, name: name ?? `预置位${id}`, at: aimOf(camera) })
}
for (const camera of cameras.filter(({ fixed }) => !fixed)) addPreset(camera, '默认方位')

export function viewOf(camera: SiteCamera): View | 'newer' {
  if (camera.codec === 'H.265') return 'newer'
  const sight = sights[camera.device.kind]
  return sight ?? around[((aimOf(camera) % around.length) + around.length) % around.length] ?? 'site'
}

/** What the site's own page has go wrong with a camera. */
export const troubles = new Map<SiteCamera, Trouble>()

export const cameraAt = (channelId: unknown) => cameras.find((camera) => camera.channelId === channelId)

/** The phones that watch a camera. What one of them stops goes on for the others. */
const watching = new Map<SiteCamera, Set<string>>()

/** Has the gateway ask the camera for its pictures, and answers with the name of the stream. */
export function startLive(camera: SiteCamera, phone = ''): string {
  const main = `${camera.channelId}/main`
  watching.set(camera, (watching.get(camera) ?? new Set()).add(phone))
  if (!streams.has(main)) {
    const trouble = () => troubles.get(camera) ?? 'none'
    streams.set(main, { look: () => viewOf(camera), trouble })
    streams.set(`${camera.channelId}/cab`, { look: () => 'cab', trouble })
  }
  return main
}

export function stopLive(camera: SiteCamera, phone: string) {
  const others = watching.get(camera)
  others?.delete(phone)
  if (others?.size) return
  streams.delete(`${camera.channelId}/main`)
  streams.delete(`${camera.channelId}/cab`)
}
