import { expect, test } from 'vitest'
import { isMatch } from './face'

test.each([
  [true, [{ 人脸相似度: 70.1 }]],
  [true, [{ 人脸相似度: '96.2' }]],
  [false, [{ 人脸相似度: 70 }]],
  [false, [{ 人脸相似度: 60 }, { 人脸相似度: 95 }]],
  [false, []],
  [false, undefined],
])('%s: two pictures of one face, by the entries %j', (match, entries) => {
  expect(isMatch({ 人脸比对实体信息: entries })).toBe(match)
})
