import { expect, test } from 'vitest'
import { formOf } from './conf'

test('what the designer of a form has emptied is not set', () => {
  const config = { qvKey: 'inputNumber', defaultValue: null }
  const formData = JSON.stringify({ fields: [{ min: null, max: 5, __config__: config }] })
  expect(formOf({ id: '', formData }).fields).toStrictEqual([{ max: 5, __config__: config }])
})
