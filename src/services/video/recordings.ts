import dayjs from 'dayjs'
import { adurl } from '@/settings'
import { $isEmpty } from '@/utils/app'
import { type ApiResult, get, path, read } from '@/utils/request'
import { playsPieces, type GatewayCamera, type Watched } from './streams'

/* What the cameras recorded, as the video gateway plays it. Its replies come as they are, also the refusals. */

/** From one moment to another, as "2026-05-01 08:00:00". */
export interface PlaybackRecord {
  startTime: string
  endTime: string
}

interface RecordList {
  recordList?: { [Time in keyof PlaybackRecord]?: PlaybackRecord[Time] | null }[] | null
  /** What a recording runs under whose start told nothing. */
  stream?: string
}

/** A recording that plays, by the name that a stop and a seek need. */
export interface PlaybackStart extends ApiResult {
  fmp4?: string
  hls?: string
  stream?: string
  channelId?: string
}

/** The list may lie on either level. The path names the channel twice. */
export const reqPlayBackList = ({ channelId, ...query }: GatewayCamera & PlaybackRecord) =>
  read.get<RecordList | null>(adurl + path`/api/gb_record/query/${channelId}/${channelId}`, {
    channelId,
    ...query,
    page: 1,
    size: 99999,
  }) as Promise<ApiResult<RecordList | null> & RecordList>
export const reqStartPlayVideo = ({
  deviceId,
  channelId,
  startTime,
  endTime,
}: GatewayCamera & PlaybackRecord) =>
  get(adurl + path`/api/playback/start/${deviceId}/${channelId}`, {
    startTime,
    endTime,
  }) as Promise<PlaybackStart>
export const reqStopPlayVideo = ({ deviceId, channelId, stream }: GatewayCamera & { stream: string }) =>
  get(adurl + path`/api/playback/stop/${deviceId}/${channelId}/${stream}`)
/** Goes on so many seconds after the recording's beginning. */
export const reqSeek = ({ stream, seek }: { stream: string; seek: number }) =>
  get(adurl + path`/api/playback/seek/${stream}/${seek}`)

export interface Recording extends PlaybackRecord {
  camera: GatewayCamera
  /** The name that came with its list. */
  listed?: string
}

const isRefused = ({ code }: ApiResult) => !!code && code !== 200

const isTime = (text?: string | null): text is string => dayjs(text ?? '').isValid()

/** What a camera recorded on a day, "2026-05-01". Without its two times, a recording can't be started. */
export async function recordingsOf(camera: GatewayCamera, day: string): Promise<Recording[]> {
  const reply = await reqPlayBackList({
    ...camera,
    startTime: `${day} 00:00:00`,
    endTime: `${day} 23:59:59`,
  })
  if (isRefused(reply)) throw reply.msg
  const { stream: listed = reply.data?.stream, recordList = reply.data?.recordList } = reply
  return (recordList ?? []).flatMap(({ startTime, endTime }) =>
    isTime(startTime) && isTime(endTime) ? { camera, startTime, endTime, listed } : [],
  )
}

/** Whole seconds from a recording's beginning to a moment. */
const secondsInto = ({ startTime }: PlaybackRecord, moment: number) =>
  Math.floor((moment - dayjs(startTime).valueOf()) / 1000)

/**
 * Plays a recording from its beginning, or from a moment in it. The gateway knows each start by a name of its own, so
 * the calls of one may overtake those of another. One that failed may run all the same, under the name of its list.
 */
export function watchRecording(recording: Recording, moment = 0): Watched<string | undefined> {
  const { camera, listed } = recording
  const asked = reqStartPlayVideo({ ...camera, ...recording })
  let watching = true

  async function stop({ stream = listed }: Partial<PlaybackStart> = {}) {
    if (stream) await reqStopPlayVideo({ ...camera, stream })
  }

  return {
    started: asked.then(({ code, msg, data, stream, fmp4, hls }) => {
      if (code !== 200) throw msg || '获取播放地址失败！'
      if ($isEmpty(data)) throw '暂无回放记录'
      const seek = secondsInto(recording, moment)
      if (stream && seek > 0 && watching) reqSeek({ stream, seek }).catch(() => undefined)
      return playsPieces ? fmp4 || hls : hls || fmp4
    }),
    leave() {
      if (!watching) return
      watching = false
      asked.then(stop, () => stop()).catch((failure) => console.warn('A recording was not stopped', failure))
    },
  }
}
