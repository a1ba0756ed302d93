import { expect, test } from 'vitest'
import { isPresent, rowFrom } from './tableLinkage'

const relationOptions = [
  { field: 'code', type: 1, value: 'id' },
  { field: 'state', type: 2, value: '新到' },
]

test.each([
  ['a data interface', 'dynamic', { id: 7 }, { id: 8 }],
  ['a model', 'model', { id: '七', id_qvId: 7 }, { id: '八', id_qvId: 8 }],
])(
  'rows of %s fill the mapped columns, and those in the table are left out',
  (_what, dataSource, row, other) => {
    const actionConfig = { dataSource, relationOptions, formStorage: 'code' }
    expect(rowFrom(actionConfig, row)).toEqual({ code: 7, state: '新到' })
    const asked = { actionConfig, present: ['7'] }
    expect([row, other].map((one) => isPresent(asked, one))).toEqual([true, false])
    expect(isPresent({ ...asked, actionConfig: { ...actionConfig, formStorage: 'other' } }, row)).toBe(false)
  },
)
