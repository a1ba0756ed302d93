import { adurl } from '@/settings'
import { get, path, post, read, request } from '../request'

/* The site's cameras: their streams come from the video gateway, their positions from the main server. */

/** Where a device's pictures come from. Any of it may be missing. */
export interface SupervisoryControl {
  /** The camera's id, which its positions belong to. */
  id?: string
  /** What the gateway knows the camera by. */
  deviceId?: string
  channelId?: string
  gb28181Uri?: string
  online?: boolean | number
  /** Its cover. */
  picUrl?: string
  /** "gun" doesn't turn, and has no positions. */
  category?: string
  equipmentName?: string
  /** Addresses that play once the gateway's stream was started. */
  hlslowURL?: string
  hlshighURL?: string
  hookVisualizationVideo?: string
  cabVideo?: string
  liftCarVideo?: string
  monitorVideo?: string
  hookVisualizationVideoEquipmentName?: string
  cabVideoEquipmentName?: string
  liftCarVideoEquipmentName?: string
}

/** Where a started stream plays. */
export interface LiveStreamUrls {
  ws_fmp4?: string
  ws_flv?: string
  fmp4?: string
  https_hls?: string
  hls?: string
}

/** A position that a camera can go back to. */
export interface VideoPreset {
  id: string
  presetName: string
  equipmentId: string
}

/**
 * Starts a camera's stream. The gateway answers in its own way: without an address there is none, and they may lie
 * one level deeper.
 */
export const ContentList = (channelId: string, deviceId: string) =>
  get<(LiveStreamUrls & { data?: LiveStreamUrls | null }) | null>(
    adurl + path`/api/play/start/${channelId}/${deviceId}`,
  )
export const stopPlayback = (channelId: string, deviceId: string) =>
  get(adurl + path`/api/play/stop/${channelId}/${deviceId}`)

export type TurnCommand = 'up' | 'right' | 'down' | 'left' | 'zoomin' | 'zoomout' | 'stop'

/** Has a camera turn or zoom until it is told to stop. Here the device comes first. */
export const ptzControl = (deviceId: string, channelId: string, command: TurnCommand) =>
  request({
    url: adurl + path`/api/ptzControl/${deviceId}/${channelId}`,
    method: 'POST',
    header: { 'Content-Type': 'application/x-www-form-urlencoded' },
    data: { command, controlSpeed: 230, horizonSpeed: 80, verticalSpeed: 80, zoomSpeed: 80 },
  })

export const queryPreset = (equipmentId: string) =>
  read.get<VideoPreset[]>(path`/project-api/qvVideoPreset/vidMonInFo/queryPreset/${equipmentId}`)
/** Keeps the position that the camera has now. */
export const reqAddPreset = (camera: { equipmentId: string; equipmentno: string; channelnumber: string }) =>
  post('/project-api/qvVideoPreset/vidMonInFo/preset', camera)
/** Turns the camera to a position. */
export const reqRecoverPreset = (presetId: string) =>
  get(path`/project-api/qvVideoPreset/vidMonInFo/recoverPreset/${presetId}`)
export const reqPresetDelete = (presetId: string) =>
  request({
    url: path`/project-api/qvVideoPreset/vidMonInFo/deleteVideoPreset/${presetId}`,
    method: 'DELETE',
  })
