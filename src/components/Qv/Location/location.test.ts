import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { choosePlace } from '@/components/form/PlacePicker/open'
import { position } from '@/platform/device'
import { convert, openMap } from '@/platform/device/map'
import { getAddress } from '@/utils/api/forms'
import QvLocation from './index.vue'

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
  vi.mocked(position)
    .mockReset()
    .mockResolvedValue({ ...satellite, accuracy: 5 })
  const streetNumber = { street: '云雀路', number: '1号' }
  const addressComponent = { province: '甲省', city: '乙市', district: '丙区', streetNumber }
  const regeocode = { formatted_address: '甲省乙市丙区云雀路1号', addressComponent }
  vi.mocked(getAddress).mockResolvedValue({ code: 200, msg: '', data: { regeocode } })
  vi.mocked(openMap).mockResolvedValue()
})

async function field(props: InstanceType<typeof QvLocation>['$props']) {
  const own = mount(QvLocation, { props })
  await flushPromises()
  return { own, told: () => own.emitted<[string]>('change')?.map(([value]) => value) ?? [] }
}

const area = (lat: number, radius: number) => ({ lat, lng: here.longitude, radius })

test.each([
  ['an empty field', {}, true],
  ['a field with a place', { modelValue: stored }, false],
  ['a shown record', { detailed: true }, false],
  ['inside one of two areas', { locationScope: [area(20, 50), area(here.latitude, 50)] }, true],
  ['outside of all areas', { locationScope: [area(here.latitude + 0.001, 100)] }, false],
])('the place of the phone is taken: %s: %s', async (_what, props, taken) => {
  const { told } = await field({ autoLocation: true, enableDesktopLocation: true, ...props })
  expect(told().map((value) => JSON.parse(value) as unknown)).toEqual(
    taken
      ? [
          {
            pName: '甲省',
            cName: '乙市',
            adName: '丙区',
            address: '云雀路1号',
            name: '甲省乙市丙区云雀路1号',
            fullAddress: '甲省乙市丙区云雀路1号',
            lng: here.longitude,
            lat: here.latitude,
          },
        ]
      : [],
  )
})

test('without a position the field says so, and a place from the map mends it', async () => {
  vi.mocked(position).mockRejectedValue(new Error('没有定位权限'))
  const { own, told } = await field({ autoLocation: true })
  expect(own.get('[role=alert]').text()).toBe('定位失败，请检查网络畅通、定位开启后重试')
  const ad_info = { province: '甲省', city: '乙市', district: '丙区' }
  vi.mocked(choosePlace).mockResolvedValue({ ...here, name: '公园', address: '荷塘街2号', ad_info })
  await own.get('button').trigger('click')
  await flushPromises()
  expect(JSON.parse(told()[0]!)).toMatchObject({ name: '公园', cName: '乙市', fullAddress: '荷塘街2号' })
  expect(own.find('[role=alert]').exists()).toBe(false)
})

test('a shown place opens in the map app; one that may be cleared leaves an empty text', async () => {
  const shown = await field({ modelValue: stored, detailed: true })
  await shown.own.get('button').trigger('click')
  expect(openMap).toHaveBeenCalledWith({
    longitude: 120,
    latitude: 30,
    name: '松枝大厦',
    address: '云雀路1号',
  })
  const open = await field({ modelValue: stored, clearable: true })
  await open.own.get('[aria-label=清除]').trigger('click')
  expect(open.told()).toEqual([''])
})
