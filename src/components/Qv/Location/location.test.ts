import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { choosePlace } from '@/components/form/PlacePicker/open'
import { position } from '@/platform/device'
import { convert, openMap } from '@/platform/device/map'
import type { FormField } from '@/utils/api/formConf'
import { getAddress } from '@/utils/api/forms'
import type { Mode } from '../kinds'
import QvLocation from './index.vue'
import { locate } from './locate'

vi.mock('@/components/form/PlacePicker/open')
vi.mock('@/platform/device', async (load) => ({ ...(await load<object>()), position: vi.fn() }))
vi.mock('@/platform/device/map', async (load) => ({ ...(await load<object>()), openMap: vi.fn() }))
vi.mock('@/utils/api/forms')

const satellite = { latitude: 30.25, longitude: 120.17 }
const here = convert(satellite, 'WGS84', 'GCJ02')
const stored = JSON.stringify({
  name: '松枝大厦',
  address: '云雀路1号',
  fullAddress: '云雀路1号',
  lng: 120,
  lat: 30,
})

beforeEach(() => {
  vi.mocked(position).mockResolvedValue({ ...satellite, accuracy: 5 })
  const streetNumber = { street: '云雀路', number: '1号' }
  const addressComponent = { province: '甲省', city: '乙市', district: '丙区', streetNumber }
  const regeocode = { formatted_address: '甲省乙市丙区云雀路1号', addressComponent }
  vi.mocked(getAddress).mockResolvedValue({ code: 200, msg: '', data: { regeocode } })
  vi.mocked(openMap).mockResolvedValue()
})

const fieldOf = (settings: Partial<FormField>): FormField => ({
  __config__: { qvKey: 'location' },
  ...settings,
})
function draw(settings: Partial<FormField> & { mode?: Mode; modelValue?: string }) {
  const { mode = 'form', modelValue = '', ...rest } = settings
  const around = { values: {}, row: {}, parametersOf: () => [] }
  return mount(QvLocation, { props: { field: fieldOf(rest), mode, around, modelValue } })
}

const area = (lat: number, radius: number) => ({ lat, lng: here.longitude, radius })

test.each([
  ['inside one of two areas', { locationScope: [area(20, 50), area(here.latitude, 50)] }, true],
  ['outside of all areas', { locationScope: [area(here.latitude + 0.001, 100)] }, false],
])('the place of the phone is taken %s: %s', async (_what, settings, taken) => {
  const found = await locate(fieldOf({ enableDesktopLocation: true, ...settings }))
  expect(found && JSON.parse(found)).toEqual(
    taken
      ? {
          pName: '甲省',
          cName: '乙市',
          adName: '丙区',
          address: '云雀路1号',
          name: '甲省乙市丙区云雀路1号',
          fullAddress: '甲省乙市丙区云雀路1号',
          lng: here.longitude,
          lat: here.latitude,
        }
      : undefined,
  )
})

test('a place is chosen on the map, within the areas of the field', async () => {
  const own = draw({ enableDesktopLocation: true, locationScope: [area(here.latitude, 50)] })
  const ad_info = { province: '甲省', city: '乙市', district: '丙区' }
  const place = { ...here, name: '公园', address: '荷塘街2号', ad_info }
  vi.mocked(choosePlace)
    .mockResolvedValueOnce({ ...place, latitude: 20 })
    .mockResolvedValueOnce(place)
  for (const _try of [1, 2]) {
    await own.get('button').trigger('click')
    await flushPromises()
  }
  const told = own.emitted<[string]>('update:modelValue')?.map(([value]) => JSON.parse(value) as unknown)
  expect(told).toEqual([expect.objectContaining({ name: '公园', cName: '乙市', fullAddress: '荷塘街2号' })])
})

test('a shown place opens in the map app; one that may be cleared leaves an empty text', async () => {
  await draw({ modelValue: stored, mode: 'detail' }).get('button').trigger('click')
  expect(openMap).toHaveBeenCalledWith({
    longitude: 120,
    latitude: 30,
    name: '松枝大厦',
    address: '云雀路1号',
  })
  const open = draw({ modelValue: stored, clearable: true })
  await open.get('[aria-label=清除]').trigger('click')
  expect(open.emitted('update:modelValue')).toEqual([['']])
})
