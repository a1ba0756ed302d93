import { expect, test } from 'vitest'
import type { FormField } from '@/utils/api/formConf'
import type { Mode, Surroundings } from '../kinds'
import { payloadOf } from './payload'

const values = { count: 0, team: '木工班', team_id: 't7', nobody: '' }
const record: Surroundings['record'] = { modelId: '7', id: '42', type: 1 }
const said = (settings: Partial<FormField>, mode: Mode = 'form', qvKey = 'qrcode', known = record) =>
  payloadOf({
    field: { __config__: { qvKey }, ...settings },
    mode,
    around: { values, row: values, record: known, parametersOf: () => [] },
  })

test('a code says a fixed text, the value of a field, or its record', () => {
  expect(said({ staticText: '安全第一' })).toBe('安全第一')
  expect(said({ dataType: 'relation', relationField: 'count' })).toBe('0')
  expect(said({ dataType: 'relation', relationField: 'nobody' })).toBe('')
  expect(said({ dataType: 'record' })).toBe(
    '{"t":"DFD","id":"42","mid":"7","mt":1,"fid":"","pid":"","ftid":""}',
  )
  expect(said({ dataType: 'record' }, 'form', 'barcode')).toBe('')
})

test('in a record that is read a choice is known by its id, and anything else by its value', () => {
  expect(said({ dataType: 'relation', relationField: 'team' }, 'detail')).toBe('t7')
  expect(said({ dataType: 'relation', relationField: 'count' }, 'detail')).toBe('0')
})
