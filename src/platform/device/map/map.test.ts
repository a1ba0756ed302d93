/*
 * Checks the address that each kind of phone gets for its map app, and that the pin in `MapView`
 * moves and disappears with its `marked` prop.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import MapView from './MapView.vue'
import { mapAddress } from './openMap'

/**
 * The brackets in the name are deliberate: in a geo address they enclose the label, so those of
 * the name must arrive as %28 and %29.
 */
const point = { longitude: 120.1748, latitude: 30.2476, name: '松枝大厦(南)' }

test.each([
  ['iPhone', 'https://maps.apple.com/?ll=30.2476,120.1748&q='],
  // Satellites' coordinates, as these addresses are defined.
  [
    'Android',
    'geo:30.249959,120.170152?q=30.249959,120.170152(%E6%9D%BE%E6%9E%9D%E5%A4%A7%E5%8E%A6%28%E5%8D%97%29)',
  ],
  ['Windows', undefined],
])('the map app of %s is asked for %s', (phone, address) => {
  const asked = mapAddress(point, phone)
  if (address) expect(asked).toContain(address)
  else expect(asked).toBeUndefined()
})

test('the mark on the map follows its point', async () => {
  const map = mount(MapView, { props: { center: point, marked: point }, attachTo: document.body })
  const sign = () => map.find<HTMLElement>('.map-pin')
  const before = sign().attributes('style')
  // Only the mark moves while the centre stays, so a changed style means a new place on the
  // screen.
  await map.setProps({ marked: { ...point, longitude: 120.18 } })
  expect(sign().attributes('style')).not.toBe(before)
  await map.setProps({ marked: undefined })
  expect(sign().exists()).toBe(false)
})
