import { expect, test } from 'vitest'
import { readJson, readQuery, writeQuery } from './query'

test('what a page hands over arrives as it was', () => {
  const name = '3#楼 & 100% "A+B"? = ok'
  const read = readQuery(writeQuery({ name, id: 7, open: false, missing: undefined, data: { name } }))
  expect(read).toEqual({ name, id: '7', open: 'false', data: JSON.stringify({ name }) })
  expect(readJson(read.data)).toEqual({ name })
})

test.each([
  ['a raw text', 'projectName=一期 工程+扩建', { projectName: '一期 工程+扩建' }],
  ['a per cent sign that encodes nothing', 'progress=80%&next=%E4%B8', { progress: '80%', next: '%E4%B8' }],
  ['an equals sign in a value', 'key=a=b==', { key: 'a=b==' }],
  ['a key without a value', 'flag&x=', { flag: '', x: '' }],
])('a query written by hand is read as it stands: %s', (_case, text, query) => {
  expect(readQuery(text)).toEqual(query)
})

test('a text that is no JSON gives nothing', () => {
  expect([readJson('{"a":'), readJson(undefined), readJson('')]).toEqual([undefined, undefined, undefined])
})
