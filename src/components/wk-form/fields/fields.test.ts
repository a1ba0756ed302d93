/*
 * Mounts the option, region and text controls with a field and a value, and reads what they emit
 * as `update:modelValue`; the last test turns a place into the office's address and back. The
 * pickers and the region box are mocked, so a test plays the person who chooses. No parent hands
 * an emitted value back, so a test does that with `setProps` where its next step builds on it.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import RegionBox from '@/components/form/RegionBox/index.vue'
import type { WkFormField } from '@/utils/api/officeApprovals'
import { useOptionPicker } from '../pickers'
import { addressOf, addressText, pointOf } from '../places'
import OptionField from './OptionField.vue'
import RegionField from './RegionField.vue'
import TextField from './TextField.vue'

// Vitest hoists these mocks above the imports, so the controls get them too.
vi.mock('../pickers')
vi.mock('@/components/form/RegionBox/index.vue', () => ({
  default: { emits: ['choose'], render: () => null },
}))

const field = (formType: string, more: Partial<WkFormField>): WkFormField => ({
  fieldId: 1,
  fieldName: 'kind',
  name: '类型',
  formType,
  ...more,
})
/**
 * Undefined when nothing was emitted, which the test of old values relies on.
 */
const lastOf = (wrapper: { emitted: () => Record<string, unknown[][]> }) =>
  wrapper.emitted()['update:modelValue']?.at(-1)?.[0]

test('own words stand in the place of "其他", and never repeat an option', async () => {
  const options = mount(OptionField, {
    props: { field: field('checkbox', { setting: ['A', 'B', '其他'] }), modelValue: ['B', '测量'] },
  })
  expect(options.get('.choice-box').text()).toBe('B,其他')
  expect(options.get('textarea').element.value).toBe('测量')
  await options.get('textarea').setValue('复核')
  expect(lastOf(options)).toEqual(['B', '复核'])
  // 'A' is an option already, so "其他" keeps the place instead of a second 'A'.
  await options.get('textarea').setValue('A')
  expect(lastOf(options)).toEqual(['B', '其他'])

  // Another choice keeps what was written.
  await options.setProps({ modelValue: ['B', '测量'] })
  // The mocked picker opens nothing; its first argument is the callback for the chosen options,
  // called here by hand.
  vi.mocked(useOptionPicker).mock.lastCall![0]([{ value: 'A' }, { value: '其他' }])
  expect(lastOf(options)).toEqual(['A', '测量'])
})

const long = '东门'.repeat(300)
test.each<[what: string, control: Component, settings: Partial<WkFormField>, value: unknown, text: string]>([
  ['own words', OptionField, { setting: ['其他'], maxlength: 2 }, '泵管堵塞', '泵管堵塞'],
  ['an address', RegionField, { precisions: 1 }, [{ code: '', name: long, id: 4 }], long],
  ['a phone', TextField, {}, '0571-8800 1234', '0571-8800 1234'],
])('%s stays as it was written, though nobody could type it now', (_what, control, settings, value, text) => {
  const own = mount(control, { props: { field: field('mobile', settings), modelValue: value } })
  expect([own.get('textarea').element.value, lastOf(own)]).toEqual([text, undefined])
})

test('a detail typed before the region stays behind it', async () => {
  const region = mount(RegionField, {
    props: { field: field('position', { precisions: 1 }), modelValue: '' },
  })
  await region.get('textarea').setValue('东门')
  const typed = [{ code: '', name: '东门', id: 4 }]
  expect(lastOf(region)).toEqual(typed)
  await region.setProps({ modelValue: typed })
  region.findComponent(RegionBox).vm.$emit('choose', [{ code: '33', name: '浙江省' }])
  // The levels are numbered by `id`: the region comes in as 1, the detail keeps its 4.
  expect(lastOf(region)).toEqual([{ code: '33', name: '浙江省', id: 1 }, ...typed])
})

test('the office keeps points of its own kind, and the map opens where the place was', () => {
  const place = { longitude: 120.17, latitude: 30.25, address: '桂花大道', name: '东门' }
  const address = addressOf(place)
  expect(address).toMatchObject({ address: ',,', detailAddress: '桂花大道东门' })
  expect(addressText(address)).toBe('桂花大道东门')
  // The saved longitude is at least 0.0005 degrees off, while the way back has to come within
  // 0.00005.
  expect(address.lng).not.toBeCloseTo(place.longitude, 3)
  const { longitude, latitude } = pointOf(address)!
  expect(longitude).toBeCloseTo(place.longitude, 4)
  expect(latitude).toBeCloseTo(place.latitude, 4)
  expect(pointOf({})).toBeUndefined()
})
