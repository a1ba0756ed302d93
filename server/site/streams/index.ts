import { setTimeout as sleep } from 'node:timers/promises'
import type { View } from '../clips/scenes.ts'
import { formats, piece, playlist } from './formats.ts'
import { clipOf, rate } from './frames.ts'

export type Trouble = 'none' | 'cut' | 'silent' | 'late' | 'never'

/** What the gateway sends: moving pictures without an end. */
export interface Stream {
  /** What can be seen in its so manieth second. */
  look: (second: number) => View | 'newer'
  /** What goes wrong with it. */
  trouble?: () => Trouble
}

/** Those that were started, by the names in their addresses. */
export const streams = new Map<string, Stream>()

/* An HLS list begins with what was there a while ago. */
const began = Date.now() - 60_000
const secondsRun = () => (Date.now() - began) / 1000

const frameAt = ({ look }: Stream, number: number) => {
  const { frames } = clipOf(look(Math.floor(number / rate)))
  const frame = frames[number % frames.length]
  if (!frame) throw new Error('An empty clip')
  return frame
}

/** A stream from now on: its latest second at once, then frame by frame at their pace, until it is stopped. */
export async function* play(name: string, kind: keyof typeof formats): AsyncGenerator<Buffer> {
  const stream = streams.get(name)
  if (!stream) return
  const trouble = () => stream.trouble?.() ?? 'none'
  const first = Math.floor(secondsRun()) * rate
  if (trouble() === 'late') await sleep(5000)
  while (trouble() === 'never') await sleep(500)
  yield formats[kind].start(clipOf(stream.look(first / rate)))
  for (let number = first; streams.get(name) === stream && trouble() !== 'cut'; number++) {
    await sleep(Math.max(0, number / rate - secondsRun()) * 1000)
    while (trouble() === 'silent') await sleep(500)
    yield formats[kind].frame(frameAt(stream, number), number - first)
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
  if (file === 'index.m3u8') return ['application/vnd.apple.mpegurl', playlist(secondsRun())]
  if (file === 'start.mp4') return ['video/mp4', clipOf(stream.look(0)).start]
  return ['video/mp4', piece(Number.parseInt(file), (number) => frameAt(stream, number))]
}
