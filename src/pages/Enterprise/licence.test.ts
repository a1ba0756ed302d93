import { expect, test } from 'vitest'
import { filledIn } from './licence'

const empty = { name: '', businessLicense: '', address: '' }
const first = { name: '甲公司', businessLicense: '1', address: '甲路' }
const second = { name: '乙公司', businessLicense: '2', address: '' }

test.each([
  [
    'the first photo fills what is empty',
    { ...empty, name: '丙公司' },
    {},
    first,
    { ...first, name: '丙公司' },
  ],
  ['another photo replaces what the first one filled in', first, first, second, second],
  [
    'another photo leaves what was corrected',
    { ...first, name: '甲的公司' },
    first,
    second,
    { ...second, name: '甲的公司' },
  ],
])('%s', (_case, form, earlier, read, after) => {
  expect(filledIn(form, earlier, read)).toEqual(after)
})
