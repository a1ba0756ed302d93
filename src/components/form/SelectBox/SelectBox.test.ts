/*
 * Mounts the select boxes with options in two shapes, a plain list of records and the state of a
 * list that is still being fetched. The overlay is replaced, so a test decides what the user takes
 * from it, and the checks are on the box's text, its events and whether it is disabled.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import SelectMany from '../SelectMany/index.vue'
import SelectBox from './index.vue'

/**
 * Calls of `vi.mock` are moved above the imports, so the function they use has to be made by
 * `vi.hoisted` to exist by then.
 */
const openOverlay = vi.hoisted(() => vi.fn())
vi.mock('@/platform/overlay', () => ({ openOverlay }))

const areas = [
  { id: 7, areaName: '一号楼' },
  { id: 8, areaName: '基坑' },
]

test('records of a server are chosen by the names of their fields', async () => {
  const box = mount(SelectBox, {
    props: { options: areas, text: 'areaName', value: 'id', modelValue: '7' },
  })
  expect(box.text()).toBe('一号楼')

  // The first round closes the overlay without a choice and the second takes 基坑. A single event in
  // each list below shows that the first round sent none.
  for (const taken of [undefined, areas[1]]) {
    openOverlay.mockReturnValueOnce({ result: Promise.resolve(taken) })
    await box.trigger('click')
    await flushPromises()
  }
  expect(box.emitted('update:modelValue')).toEqual([[8]])
  expect(box.emitted('choose')).toEqual([[areas[1]]])
  // Whoever has the value didn't take it.
  expect(box.text()).toBe('一号楼')
})

test.each([
  ['is on its way', { loading: true, failure: undefined }, '加载中...'],
  ["didn't come", { loading: false, failure: '系统繁忙' }, '加载失败'],
])('it tells when the name of what was chosen %s', (_how, state, text) => {
  const options = { value: undefined, reload: async () => {}, ...state }
  expect(mount(SelectBox, { props: { options, modelValue: '7' } }).text()).toBe(text)
  expect(mount(SelectMany, { props: { options, modelValue: ['7'] } }).text()).toBe(text)
  // With an empty value there is no name to wait for, so the box invites a choice even while
  // options are late or failed.
  expect(mount(SelectBox, { props: { options, modelValue: '' } }).text()).toBe('请选择')
})

test('nothing can be chosen before there is something to ask for', () => {
  const options = { value: undefined, loading: false, failure: undefined, reload: async () => {} }
  expect(mount(SelectBox, { props: { options } }).attributes()).toHaveProperty('disabled')
})
