// @vitest-environment node
import { expect, test } from 'vitest'
import { formats } from './formats.ts'
import { clipOf, rate } from './frames.ts'

const { frames } = clipOf('site')

/** Where a format writes when a frame is shown, in seconds. */
const moments = {
  // The 8 skips the name and the version and flags after it. Number 30 is written as 30000 and
  // reads back as 2 seconds.
  mp4: (bytes: Buffer) => Number(bytes.readBigUInt64BE(bytes.indexOf('tfdt') + 8)) / rate / 1000,
  flv: (bytes: Buffer) => (bytes.readUIntBE(4, 3) + bytes.readUInt8(7) * 0x1000000) / 1000,
}

test.each(['mp4', 'flv'] as const)('a clip that begins again goes on in time: %s', (format) => {
  const end = frames.length
  // The modulo picks a frame of the clip again while the number keeps rising, so the time must
  // follow the number and not the frame.
  const times = [end - 1, end, end + 1, 10 * end * rate].map((number) => {
    const frame = frames[number % end]
    return frame && moments[format](formats[format].frame(frame, number))
  })
  expect(times).toEqual([
    expect.closeTo((end - 1) / rate, 2),
    expect.closeTo(end / rate, 2),
    expect.closeTo((end + 1) / rate, 2),
    expect.closeTo(10 * end, 2),
  ])
})
