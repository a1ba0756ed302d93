import { expect, test } from 'vitest'
import { tend, type Held } from './buffer'

const live = { live: true, before: 0 }
const recorded = { live: false, before: 0 }

test.each<[string, Held, ReturnType<typeof tend>]>([
  [
    'a stream that began long ago plays from what is there',
    { ...live, ranges: [[9, 10]], position: 0 },
    { seek: 9 },
  ],
  ['after a gap the picture goes on behind it', { ...live, ranges: [[4, 5]], position: 6 }, { seek: 4 }],
  [
    'a picture that waits for the next one stays',
    { ...live, ranges: [[0, 5]], position: 5.03 },
    { seek: undefined },
  ],
  [
    'a live picture that fell behind jumps to the newest',
    { ...live, ranges: [[0, 9]], position: 5 },
    { seek: 9 },
  ],
  ['one that stands stays', { ...live, ranges: [[0, 9]], position: 0 }, { seek: undefined }],
  ['a recording skips nothing', { ...recorded, ranges: [[0, 30]], position: 5 }, { seek: undefined }],
  [
    'what was played goes',
    { ...recorded, ranges: [[0, 30]], position: 20 },
    { seek: undefined, remove: [0, 17] },
  ],
  [
    'a paused live picture holds no more than the newest',
    { ...live, ranges: [[0, 30]], position: 0 },
    { remove: [0, 27] },
  ],
  [
    'what lies before a gap goes first',
    {
      ...recorded,
      ranges: [
        [0, 2],
        [4, 30],
      ],
      position: 20,
    },
    { remove: [0, 2] },
  ],
])('%s', (_name, held, done) => {
  expect(tend(held)).toEqual(done)
})
