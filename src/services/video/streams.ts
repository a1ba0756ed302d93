import { isIos } from '@/platform/device'
import { loginTurn } from '@/session'
import { ContentList, stopPlayback, type LiveStreamUrls } from '@/utils/api/cameras'

/** What the gateway knows a camera by. */
export interface GatewayCamera {
  channelId: string
  deviceId: string
}

/** What somebody watches. */
export interface Watched<T> {
  /** What the gateway said to its start. */
  started: Promise<T>
  /** Nobody watches here any more: the gateway hears of it once that holds everywhere. */
  leave(): void
}

/** A camera's live stream. Its calls go out one after the other, so that none overtakes another. */
interface Line {
  watchers: number
  running: boolean
  last: Promise<unknown>
}

const lines = new Map<string, Line>()
loginTurn.on(() => lines.clear())

function lineTo({ channelId, deviceId }: GatewayCamera): Line {
  const key = `${channelId} ${deviceId}`
  const line = lines.get(key) ?? { watchers: 0, running: false, last: Promise.resolve() }
  lines.set(key, line)
  return line
}

function inTurn<T>(line: Line, call: () => Promise<T>): Promise<T> {
  const answer = line.last.then(call)
  line.last = answer.catch(() => undefined)
  return answer
}

/** Starts a camera's live stream, also when it already runs: its addresses may have changed. */
export function watchLive(camera: GatewayCamera): Watched<LiveStreamUrls> {
  const { channelId, deviceId } = camera
  const line = lineTo(camera)
  let watching = true
  line.watchers++
  const started = inTurn(line, async () => {
    if (!watching) return {}
    line.running = true
    const { data } = await ContentList(channelId, deviceId)
    return data?.data ?? data ?? {}
  })
  return {
    started,
    leave() {
      if (!watching) return
      watching = false
      line.watchers--
      void inTurn(line, async () => {
        if (line.watchers || !line.running) return
        line.running = false
        await stopPlayback(channelId, deviceId)
      }).catch((failure) => console.warn('A stream was not stopped', failure))
    },
  }
}

/** Whether the phone plays what comes in pieces. Older iPhones don't. */
export const playsPieces = 'MediaSource' in globalThis || 'ManagedMediaSource' in globalThis

const sockets = ['ws_fmp4', 'ws_flv', 'fmp4'] as const
const hls = ['https_hls', 'hls'] as const

/**
 * Where a started stream plays on this phone. iPhones play HLS best where there are several pictures; a single one is
 * sooner there by `first`, if the phone can do that.
 */
export function addressIn(urls: LiveStreamUrls, first?: 'ws_fmp4' | 'ws_flv'): string | undefined {
  const own = first ? [first] : []
  const fields = isIos ? [...(playsPieces ? own : []), ...hls] : [...own, ...sockets]
  return fields.map((field) => urls[field]).find(Boolean)
}
