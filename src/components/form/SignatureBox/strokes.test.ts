/*
 * Checks the picture by decoding its address and parsing the SVG, so that the size and the paths
 * are compared, not the encoded text.
 */
import { expect, test } from 'vitest'
import { pictureOf } from './strokes'

test('what was written from top to bottom lies from left to right in the picture', () => {
  const address = pictureOf(
    [
      [
        [10, 20],
        [30, 20],
      ],
      [[1, 1]],
    ],
    300,
    600,
  )
  const [kind, text = ''] = address.split(',')
  expect(kind).toBe('data:image/svg+xml;base64')
  const { documentElement: picture } = new DOMParser().parseFromString(atob(text), 'image/svg+xml')
  const paths = [...picture.querySelectorAll('path')].map((path) => path.getAttribute('d'))
  expect([picture.getAttribute('width'), picture.getAttribute('height')]).toEqual(['600', '300'])
  // A dot x, y becomes y, 300 - x: 10, 20 turns into 20, 290 and 30, 20 into 20, 270. The first
  // dot stands after both M and L, and the stroke of a single dot is dropped.
  expect(paths).toEqual(['M 20 290 L 20 290 L 20 270'])
})

test('an empty pad gives no picture', () => {
  expect(pictureOf([], 300, 600)).toBe('')
})
