import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import RegionSheet from './RegionSheet.vue'

vi.mock('./areas', () => ({
  namesOf: async (codes: string[]) => codes,
  areasBelow: async (code: string) =>
    ['1', '2'].map((end) => ({ areaName: code + end, areaCode: code + end })),
}))
vi.mock('@/utils/api/areas', () => ({ country: '' }))

test('another province empties the levels below it, and only a whole region is chosen', async () => {
  const sheet = mount(RegionSheet, { props: { codes: ['1', '11', '111'] } })
  const tap = async (text: string) => {
    await sheet
      .findAll('button')
      .find((button) => button.text() === text)!
      .trigger('click')
    await flushPromises()
  }
  await flushPromises()
  await tap('1')
  await tap('2')
  expect(sheet.findAll('.levels button').map((button) => button.text())).toEqual(['2', '城市'])
  await tap('21')
  expect(sheet.emitted('close')).toBeUndefined()
  await tap('212')
  expect(sheet.emitted('close')).toEqual([[['2', '21', '212']]])
})
