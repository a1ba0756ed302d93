/*
 * Runs texts through `readInvitation`: some give an invitation or are passed over, some are
 * refused as invalid, and one is neither a link nor JSON.
 */
import { expect, test } from 'vitest'
import { readInvitation } from './invitation'

const site = 'https://site.example/#/app'

// The first parameter decides the kind, so `key=K1&objKey=K2` is a project. Values end at the next
// `&` and are not decoded: `a%2Fb/c=` stays as it is.
test.each([
  [`${site}?key=K1`, { kind: 'project', key: 'K1' }],
  [`${site}?key=a%2Fb/c=&from=x`, { kind: 'project', key: 'a%2Fb/c=' }],
  [`${site}?objKey=K2`, { kind: 'company', key: 'K2' }],
  [
    `${site}?objKey=K2&commentId=7&projectCompanyType=总包单位&projectcompanyId=9`,
    { kind: 'company', key: 'K2', commentId: '7', projectCompanyType: '总包单位', projectcompanyId: '9' },
  ],
  [`${site}?key=K1&objKey=K2`, { kind: 'project', key: 'K1' }],
  ['{"expie":30,"key":"ProjectQuickMark:7&8=9"}', { kind: 'quickMark', key: 'ProjectQuickMark:7&8=9' }],
  [
    `{"key":"${site}?objKey=ProjectQuickMark7&commentId=3"}`,
    { kind: 'company', key: 'ProjectQuickMark7', commentId: '3' },
  ],
  [`HTTPS://site.example/#/app?key=K1`, undefined],
])('%s is an invitation', (text, invitation) => {
  // `toEqual` ignores undefined properties, so a company link without `commentId` matches the
  // short form.
  expect(readInvitation(text)).toEqual(invitation)
})

test.each([
  ...[`${site}?key=`, `${site}?key=..`, `${site}?objKey=.&commentId=7`, site],
  ...['12', 'null', '[]', '{"key":7}', '{"key":"other"}'],
])('%s is no valid invitation', (text) => {
  expect(() => readInvitation(text)).toThrow('该二维码无效')
})

test('plain words are not read', () => {
  expect(() => readInvitation('工地北门')).toThrow('识别失败，请重试')
})
