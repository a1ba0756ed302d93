import { expect, test } from 'vitest'
import { refusalOf } from './checks'

const file = { name: '方案.PDF', size: 2048, type: 'application/pdf' }

test.each([
  ['no limits', {}, undefined],
  ['its ending is listed', { accept: 'image/*, .pdf' }, undefined],
  ['its kind is listed', { accept: 'application/pdf' }, undefined],
  ['as large as it may be', { largest: 2048 }, undefined],
  ['only pictures', { accept: 'image/*' }, '不能上传这种文件：方案.PDF'],
  ['too large', { largest: 2047 }, '方案.PDF超过2.00 KB，不能上传'],
])('a file is checked before it is sent: %s', (_case, limits, refusal) => {
  expect(refusalOf(file, limits)).toBe(refusal)
})
