/*
 * Packs the frames of a clip for endless delivery as fragmented MP4, FLV or HLS. For the first
 * two, `start` goes out once and `frame` follows for each picture, with a rising number from which
 * its time is worked out. For HLS, `playlist` names four pieces, and `piece` fills one with two
 * seconds of MP4 fragments.
 */
import { fragment, rate, type Clip, type Frame } from './frames.ts'

/** A container for an endless stream: how it begins, and each frame in it. */
export interface Format {
  type: string
  start: (clip: Clip) => Buffer
  frame: (frame: Frame, number: number) => Buffer
}

const flvTag = (moment: number, key: boolean, kind: number, content: Buffer): Buffer => {
  const tag = Buffer.alloc(16)
  tag.writeUInt8(9)
  tag.writeUIntBE(content.length + 5, 1, 3)
  tag.writeUIntBE(moment & 0xffffff, 4, 3)
  tag.writeUInt8((moment >>> 24) & 0xff, 7)
  tag.writeUInt8(key ? 0x17 : 0x27, 11)
  tag.writeUInt8(kind, 12)
  const length = Buffer.alloc(4)
  length.writeUInt32BE(tag.length + content.length)
  return Buffer.concat([tag, content, length])
}

export const formats = {
  /** Fragmented MP4. */
  mp4: { type: 'video/mp4', start: ({ start }) => start, frame: fragment },
  flv: {
    type: 'video/x-flv',
    start: ({ start }) => {
      const at = start.indexOf('avcC') + 4
      // A box's size stands 8 bytes before its content and counts those 8, so the slice ends where
      // avcC does.
      const config = start.subarray(at, at - 8 + start.readUInt32BE(at - 8))
      return Buffer.concat([Buffer.from('464c5601010000000900000000', 'hex'), flvTag(0, true, 0, config)])
    },
    // At 15 frames a second, number 20 is stamped 1333 ms, and 0, 15 and 30 are marked as key
    // frames.
    frame: ({ picture }, number) =>
      flvTag(Math.round((number * 1000) / rate), number % rate === 0, 1, picture.subarray(8)),
  },
} satisfies Record<string, Format>

/** Seconds in a piece of an HLS stream. */
const long = 2

/** The list of the pieces that are there now, `second` being the latest whole one. */
export function playlist(second: number): string {
  // At second 61 this is 30, so pieces 26 to 29 are listed, the last covering seconds 58 and 59.
  const last = Math.floor(second / long)
  const pieces = [4, 3, 2, 1].map((back) => last - back)
  return [
    '#EXTM3U',
    '#EXT-X-VERSION:7',
    `#EXT-X-TARGETDURATION:${long}`,
    `#EXT-X-MEDIA-SEQUENCE:${pieces[0] ?? 0}`,
    '#EXT-X-MAP:URI="start.mp4"',
    ...pieces.flatMap((piece) => [`#EXTINF:${long}.0,`, `${piece}.m4s`]),
    '',
  ].join('\n')
}

export const piece = (number: number, frameAt: (number: number) => Frame | undefined): Buffer =>
  Buffer.concat(
    Array.from({ length: rate * long }, (_, at) => {
      const place = number * rate * long + at
      const frame = frameAt(place)
      return frame ? fragment(frame, place) : Buffer.alloc(0)
    }),
  )
