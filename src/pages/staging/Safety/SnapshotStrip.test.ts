/*
 * Checks how the strip fills its eight tiles and what it writes over the last one when there are
 * more pictures than tiles.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import SnapshotStrip from './SnapshotStrip.vue'

const { helmetPictures } = vi.hoisted(() => ({ helmetPictures: vi.fn() }))
vi.mock('@/utils/api/helmets', () => ({ helmetPictures }))

test.each([
  [8, undefined],
  [9, '查看全部'],
  [12, '查看全部+4'],
])('of %i pictures, the last tile says: %s', async (count, text) => {
  const list = Array.from({ length: count }, (_, at) => ({ imageUrl: `${at}.jpg` }))
  helmetPictures.mockResolvedValue({ code: 200, msg: '', data: { list } })
  const strip = mount(SnapshotStrip, { props: { projectId: '1' }, global: inPage().global })
  await flushPromises()
  // Of 12 pictures 8 are drawn and the other 4 become "+4". With 9 the label carries no number,
  // and with 8 there is no veil, which counts as undefined here.
  expect(strip.findAll('img')).toHaveLength(8)
  expect(strip.find('.veil').exists() ? strip.get('.veil').text() : undefined).toBe(text)
  // More than there is room for, or nobody would know that there are more.
  expect(helmetPictures.mock.lastCall?.[0].pageNum).toBe(9)
})
