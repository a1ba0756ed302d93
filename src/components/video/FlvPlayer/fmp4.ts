import { byteStream, openSocket } from '@/platform/network'
import { tend, type Range } from './buffer'
import { codecsOf } from './codecs'
import type { Way } from './way'

/** Phones of one maker have a source of their own, which plays only where no other screen can take over. */
const { ManagedMediaSource, MediaSource: Source = ManagedMediaSource } = globalThis as {
  ManagedMediaSource?: typeof MediaSource
  MediaSource?: typeof MediaSource
}

/** More than this waits only when nothing is played. */
const most = 16 * 1024 * 1024
/** So many seconds of a recording are fetched ahead. */
const ahead = 30

const rangesOf = ({ buffered }: HTMLVideoElement): Range[] =>
  Array.from({ length: buffered.length }, (_, at) => [buffered.start(at), buffered.end(at)])

function joined(parts: readonly Uint8Array<ArrayBuffer>[]): Uint8Array<ArrayBuffer> {
  const all = new Uint8Array(parts.reduce((size, { length }) => size + length, 0))
  parts.reduce((at, part) => (all.set(part, at), at + part.length), 0)
  return all
}

/** Fragmented MP4, over a websocket or in one endless reply. */
export const playFmp4: Way = (video, { url, live }, fail) => {
  let queue: Uint8Array<ArrayBuffer>[] = []
  let source: MediaSource | undefined
  let buffer: SourceBuffer | undefined
  let before = 0
  let over = false
  const stop = new AbortController()

  /** Hands over all that waits, once the last piece has been taken in. */
  function append() {
    if (!buffer || buffer.updating || source?.readyState !== 'open') return
    if (!queue.length) return void (over && source.endOfStream())
    const next = joined(queue)
    queue = []
    try {
      buffer.appendBuffer(next)
    } catch {
      fail('视频播放失败')
    }
  }

  function tendBuffer() {
    if (!buffer || source?.readyState !== 'open') return
    const position = video.currentTime
    const { seek, remove } = tend({ ranges: rangesOf(video), position, before, live })
    before = position
    if (seek !== undefined) video.currentTime = seek
    if (remove && !buffer.updating) buffer.remove(...remove)
    append()
  }

  function begin(codecs: readonly string[]) {
    const type = `video/mp4; codecs="${codecs.join(', ')}"`
    if (!Source?.isTypeSupported(type)) return fail('这台手机无法播放这种格式的视频')
    const opened = (source = new Source())
    video.disableRemotePlayback = true
    const address = (video.src = URL.createObjectURL(opened))
    opened.onsourceopen = () => {
      URL.revokeObjectURL(address)
      buffer = opened.addSourceBuffer(type)
      buffer.onupdateend = tendBuffer
      append()
    }
  }

  function take(bytes: Uint8Array<ArrayBuffer>) {
    if (stop.signal.aborted) return
    queue.push(bytes)
    if (queue.reduce((size, { length }) => size + length, 0) > most) return fail('视频播放失败')
    if (source) return append()
    const codecs = codecsOf(joined(queue))
    if (codecs) begin(codecs)
  }

  /** A paused recording isn't fetched to its end. */
  async function room() {
    while (!live && !stop.signal.aborted && (rangesOf(video).at(-1)?.[1] ?? 0) - video.currentTime > ahead)
      await new Promise((resolve) => setTimeout(resolve, 500))
  }

  function end() {
    if (stop.signal.aborted) return
    over = true
    if (live || !source) fail('视频已中断')
    else append()
  }

  if (/^ws/i.test(url)) {
    const socket = openSocket(url, {
      message: (data) => take(new Uint8Array(data as ArrayBuffer)),
      close: end,
    })
    stop.signal.addEventListener('abort', () => socket.close())
  } else {
    const read = (bytes: Uint8Array<ArrayBuffer>) => (take(bytes), room())
    byteStream({ url, reads: true, signal: stop.signal }, read).then(end, end)
  }
  return () => stop.abort()
}
