/*
 * Checks the order in which readIcon looks: the picture's name, then the page, then a file.
 * 'a.b.png' is cut at its first dot, so its file is a.svg.
 */
import { expect, test } from 'vitest'
import { readIcon } from './shapes'

test.each([
  ['its name', 'tower.png', '/pages/staging/water/index', readIcon('tower')],
  [
    'the page that it opens, where only the server knows its name',
    'tadiao.png',
    '/pages/staging/tower/index',
    readIcon('tower'),
  ],
  ['the first page that fits', '', '/pages/staging/videMonitoring/playBack', readIcon('playback')],
  [
    'a file of its name, where its page says nothing',
    'a.b.png',
    '/pages/x',
    { ...readIcon(), file: '/static/img/staging/a.svg' },
  ],
])('the picture of a module comes from %s', (_where, name, page, icon) => {
  expect(readIcon(name, page)).toEqual(icon)
})
