import dayjs from 'dayjs'
import type { PlaybackRecord } from '@/services/video/recordings'
import { around, viewOf } from './cameras.ts'
import type { SiteCamera } from './deviceCameras.ts'
import { secondsRun, streams } from './streams/index.ts'
import { timeText } from './time.ts'

/** When the site's recorder runs. It rests now and then, but has something of every day, however early it is. */
const hours = [
  ['00:00:00', '08:12:30'],
  ['08:30:00', '11:45:00'],
  ['12:05:20', '15:40:00'],
  ['15:40:00', '19:30:00'],
] as const

/** The last month, up to now, of the cameras that work. */
export function recordingsOf(camera: SiteCamera, day: string): PlaybackRecord[] {
  const now = timeText(Date.now())
  if (!camera.online || dayjs().diff(day, 'days') > 30) return []
  return hours
    .map(([start, end]) => ({ startTime: `${day} ${start}`, endTime: `${day} ${end}` }))
    .filter(({ startTime }) => startTime < now)
    .map(({ startTime, endTime }) => ({ startTime, endTime: endTime < now ? endTime : now }))
}

/** Recordings that play, with the moment that stood at the site's start. */
const playing = new Map<string, { base: number; start: number }>()
let count = 0

/** Plays what a camera saw then; each minute it looked elsewhere. Answers with the name of the stream. */
export function startRecording(camera: SiteCamera, { startTime, endTime }: PlaybackRecord): string {
  const [start, end] = [dayjs(startTime).valueOf(), dayjs(endTime).valueOf()]
  const stream = `record${++count}`
  const own = { start, base: start - secondsRun() * 1000 }
  playing.set(stream, own)
  streams.set(`${stream}/main`, {
    look(second) {
      const moment = own.base + second * 1000
      if (moment > end) return undefined
      const seen = viewOf(camera)
      return seen === 'newer' ? seen : around[Math.floor(moment / 60_000) % around.length]
    },
  })
  return stream
}

/** Goes on so many seconds after its beginning. */
export function seek(stream: string, seconds: number): boolean {
  const own = playing.get(stream)
  if (own) own.base = own.start + (seconds - secondsRun()) * 1000
  return !!own
}

export function stopRecording(stream: string) {
  playing.delete(stream)
  streams.delete(`${stream}/main`)
}
