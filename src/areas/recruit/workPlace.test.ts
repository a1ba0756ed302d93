/*
 * Checks which address and city a chosen work place ends up with, depending on the region lookup
 * and on what the sheet gives back. Map, lookup and overlay are replaced, so each case sets only
 * the last two.
 */
import { expect, test, vi } from 'vitest'
import { chooseWorkPlace } from './workPlace'

const place = { longitude: 120.15, latitude: 30.33, name: '工地', address: '沈半路128号' }
/**
 * `vi.mock` is moved above the imports, so the mocks that its factories use have to be created
 * through `vi.hoisted`.
 */
const regionOf = vi.hoisted(() => vi.fn())
const sheet = vi.hoisted(() => vi.fn())
vi.mock('@/components/form/PlacePicker/open', () => ({ choosePlace: async () => place }))
vi.mock('@/services/region', () => ({ regionOf }))
vi.mock('@/platform/overlay', () => ({ openOverlay: () => ({ result: sheet() }) }))
vi.mock('./PlaceSheet.vue', () => ({ default: {} }))

const found = { province: [{ id: '330000' }], city: [{ id: '330100' }], county: [{ id: '330105' }] }
const corrected = { ...place, address: '2号门', city: '330200' }

// A saved correction wins; otherwise the city is the first one found, or empty when the lookup
// rejects.
test.each([
  ['as it was corrected', async () => ({ region: found }), corrected, ['2号门', '330200']],
  [
    'as it was found, when nobody saves',
    async () => ({ region: found }),
    undefined,
    ['沈半路128号', '330100'],
  ],
  ['without a city that nobody knows', () => Promise.reject('服务器繁忙'), undefined, ['沈半路128号', '']],
])('a work place is taken %s', async (_case, lookup, saved, [address, city]) => {
  regionOf.mockImplementation(lookup)
  sheet.mockResolvedValue(saved)
  expect(await chooseWorkPlace()).toMatchObject({ longitude: 120.15, latitude: 30.33, address, city })
})
