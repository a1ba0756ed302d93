import { readFileSync } from 'node:fs'
import type { View } from '../clips/scenes.ts'

/** Frames a second. Each second begins with one that needs no other. */
export const rate = 15
/** A frame lasts so long on the clock of the files. */
const ticks = 1000

/** A fragment of the file: what it says about the frame, and the frame. */
export interface Frame {
  head: Buffer
  /** Where its number and its moment stand in the head. */
  number: number
  moment: number
  picture: Buffer
}

export interface Clip {
  /** The beginning of the file, which tells how its frames are packed. */
  start: Buffer
  frames: Frame[]
}

/** Where the content of a box begins that lies in others: `moof traf tfdt`. */
function find(bytes: Buffer, path: string): number {
  const [name = '', ...inner] = path.split(' ')
  for (let at = 0; at < bytes.length; at += bytes.readUInt32BE(at)) {
    if (bytes.toString('latin1', at + 4, at + 8) !== name) continue
    const content = bytes.subarray(at + 8, at + bytes.readUInt32BE(at))
    return at + 8 + (inner.length ? find(content, inner.join(' ')) : 0)
  }
  throw new Error(`A clip without ${name}`)
}

function readClip(name: string): Clip {
  const bytes = readFileSync(new URL(`../clips/live/${name}.mp4`, import.meta.url))
  const boxes: Buffer[] = []
  for (let at = 0; at < bytes.length; at += bytes.readUInt32BE(at))
    boxes.push(bytes.subarray(at, at + bytes.readUInt32BE(at)))
  const [type, movie, ...fragments] = boxes
  if (!type || !movie) throw new Error(`An empty clip: ${name}`)
  return {
    start: Buffer.concat([type, movie]),
    frames: fragments.flatMap((head, at): Frame[] => {
      const picture = fragments[at + 1]
      if (at % 2 || !picture) return []
      return [
        { head, number: find(head, 'moof mfhd') + 4, moment: find(head, 'moof traf tfdt') + 4, picture },
      ]
    }),
  }
}

const read = new Map<string, Clip>()
/** "newer" is H.265. */
export function clipOf(name: View | 'newer'): Clip {
  const clip = read.get(name) ?? readClip(name)
  read.set(name, clip)
  return clip
}

/** A frame as the `number`th of an endless file. */
export function fragment({ head, number: numberAt, moment, picture }: Frame, number: number): Buffer {
  const own = Buffer.from(head)
  own.writeUInt32BE(number + 1, numberAt)
  own.writeBigUInt64BE(BigInt(number * ticks), moment)
  return Buffer.concat([own, picture])
}
