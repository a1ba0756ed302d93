import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import RegionSheet from './RegionSheet.vue'

vi.mock('./areas', () => ({
  namesOf: async (codes: string[]) => codes,
  areasBelow: async (code: string) =>
    (code === '22' ? [] : ['1', '2']).map((end) => ({ areaName: code + end, areaCode: code + end })),
}))
vi.mock('@/utils/api/areas', () => ({ country: '' }))

async function open(codes: string[], levels = ['省份', '城市', '区县']) {
  const sheet = mount(RegionSheet, { props: { codes, levels } })
  await flushPromises()
  const tap = async (text: string) => {
    await sheet
      .findAll('button')
      .find((button) => button.text() === text)!
      .trigger('click')
    await flushPromises()
  }
  return { sheet, tap }
}

test('another province empties the levels below it, and only a whole region is chosen', async () => {
  const { sheet, tap } = await open(['1', '11', '111'])
  await tap('1')
  await tap('2')
  expect(sheet.findAll('.levels button').map((button) => button.text())).toEqual(['2', '城市'])
  await tap('21')
  expect(sheet.emitted('close')).toBeUndefined()
  await tap('212')
  expect(sheet.emitted('close')).toEqual([[['2', '21', '212']]])
})

test.each([
  ['where no more is asked for', ['省份', '城市'], '21'],
  ['at a city without districts', undefined, '22'],
])('a region ends %s', async (_case, levels, city) => {
  const { sheet, tap } = await open([], levels)
  await tap('2')
  await tap(city)
  expect(sheet.emitted('close')).toEqual([[['2', city]]])
})
