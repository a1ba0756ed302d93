import { setTimeout as sleep } from 'node:timers/promises'
import type { View } from '../clips/scenes.ts'
import { formats, piece, playlist } from './formats.ts'
import { clipOf, rate } from './frames.ts'

export type Trouble = 'none' | 'cut' | 'silent' | 'late' | 'never'

/** What the gateway sends: moving pictures without an end. */
export interface Stream {
  /** What can be seen in a second of the site's run; nothing once it is over. */
  look: (second: number) => View | 'newer' | undefined
  /** What goes wrong with it. */
  trouble?: () => Trouble
}

/** Those that were started, by the names in their addresses. */
export const streams = new Map<string, Stream>()

/* An HLS list begins with what was there a while ago. */
const began = Date.now() - 60_000
export const secondsRun = () => (Date.now() - began) / 1000

function frameAt({ look }: Stream, number: number) {
  const view = look(Math.floor(number / rate))
  const frames = view ? clipOf(view).frames : []
  return frames[number % frames.length]
}

const frameNow = () => Math.floor(secondsRun()) * rate

/** A stream from now on: its latest second at once, then frame by frame at their pace, until it is stopped. */
export async function* play(name: string, kind: keyof typeof formats): AsyncGenerator<Buffer> {
  const stream = streams.get(name)
  const trouble = () => stream?.trouble?.() ?? 'none'
  if (trouble() === 'late') await sleep(5000)
  while (trouble() === 'never') await sleep(500)
  const first = frameNow()
  const view = stream?.look(first / rate)
  if (view) yield formats[kind].start(clipOf(view))
  for (let number = first; stream && streams.get(name) === stream && trouble() !== 'cut'; number++) {
    await sleep(Math.max(0, number / rate - secondsRun()) * 1000)
    if (trouble() === 'silent') {
      while (trouble() === 'silent') await sleep(500)
      number = frameNow()
    }
    const frame = frameAt(stream, number)
    if (!frame) return
    yield formats[kind].frame(frame, number - first)
  }
}

/** A file of the same stream as HLS: the list, the beginning or a piece. */
export async function hlsFile(
  name: string,
  file: string,
): Promise<[type: string, content: Buffer | string] | undefined> {
  const stream = streams.get(name)
  const trouble = () => stream?.trouble?.() ?? 'none'
  if (!stream || trouble() === 'cut') return undefined
  while (trouble() === 'silent' || trouble() === 'never') await sleep(500)
  const view = stream.look(Math.floor(secondsRun()))
  if (!view) return undefined
  if (file === 'index.m3u8') return ['application/vnd.apple.mpegurl', playlist(secondsRun())]
  if (file === 'start.mp4') return ['video/mp4', clipOf(view).start]
  return ['video/mp4', piece(Number.parseInt(file), (number) => frameAt(stream, number))]
}
