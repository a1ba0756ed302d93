// @vitest-environment node
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { codecsOf } from './codecs'

const clip = (name: string) => new Uint8Array(readFileSync(`server/site/clips/live/${name}.mp4`))

const bytes = (text: string) => Uint8Array.from(Buffer.from(text, 'hex'))
function box(type: string, ...content: Uint8Array[]): Uint8Array {
  const inside = Buffer.concat(content)
  const head = Buffer.alloc(8)
  head.writeUInt32BE(inside.length + 8)
  head.write(type, 4)
  return Uint8Array.from(Buffer.concat([head, inside]))
}

/** A file with one track of sound: `descriptors` lie in its `esds`. */
const sound = (descriptors: string) => {
  const entry = box('mp4a', new Uint8Array(28), box('esds', new Uint8Array(4), bytes(descriptors)))
  const table = box('stsd', bytes('0000000000000001'), entry)
  return box('moov', box('trak', box('mdia', box('minf', box('stbl', table)))))
}
const decoder = '40150000000000000000000000'

test.each([
  ['H.264', clip('site'), 'avc1.4D401F'],
  ['H.265', clip('newer'), 'hvc1.1.6.L63.90'],
  ['AAC', sound(`0319000100 0411 ${decoder} 05021210`.replaceAll(' ', '')), 'mp4a.40.2'],
  [
    'AAC, its lengths written long',
    sound(`03808080220001000480808014 ${decoder} 05808080021210`.replaceAll(' ', '')),
    'mp4a.40.2',
  ],
])('%s is named as a media source wants it', (_name, file, codec) => {
  expect(codecsOf(file)).toEqual([codec])
})

test('a beginning that has not come in full says nothing yet', () => {
  expect(codecsOf(clip('site').subarray(0, 300))).toBeUndefined()
})
