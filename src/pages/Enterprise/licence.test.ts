import { expect, test } from 'vitest'
import { filledIn } from './licence'

const first = { name: '甲公司', businessLicense: '1', address: '甲路' }
const second = { name: '乙公司', businessLicense: '2', address: '' }

test.each([
  [
    'the first photo fills what is empty',
    { name: '丙公司', businessLicense: '', address: '' },
    {},
    first,
    ['丙公司', '1', '甲路'],
  ],
  ['another photo replaces what the first one filled in', first, first, second, ['乙公司', '2', '']],
  [
    'another photo leaves what was corrected',
    { ...first, name: '甲的公司' },
    first,
    second,
    ['甲的公司', '2', ''],
  ],
])('%s', (_case, form, earlier, read, after) => {
  expect(Object.values(filledIn(form, earlier, read))).toEqual([after[0], after[1], after[2]])
})
