/*
 * Checks how replies and pictures of the captcha server are read, and then lets the real server
 * module judge what the client encrypts. That last test keeps both sides in step: a change to the
 * format of the point or the proof on one side alone breaks it.
 */
import { expect, test, vi } from 'vitest'
import { newChallenge, solves, takeProof } from '@server/site/captcha'
import { buildCaptchaVerification, buildPointJson, isCaptchaOk, toDataUri } from './exchange'

vi.mock('@/utils/request', () => ({ request: vi.fn() }))

// `repCode` decides wherever it is set, so '1' fails in spite of the code 200; null lets `code`
// decide. Types count too: the number 1 isn't among the accepted values.
test.each([
  [{ repCode: '0000' }, true],
  [{ repCode: null, code: 200 }, true],
  [{ code: '0' }, true],
  [{ repCode: '1', code: 200 }, false],
  [{ repCode: '00' }, false],
  [{ repCode: 1 }, false],
  [{}, false],
  [undefined, false],
])('%j passes: %s', (reply, passes) => expect(isCaptchaOk(reply)).toBe(passes))

// Base64 of a JPEG begins with a slash just as a path does, so its longer beginning has to be
// tested first.
test.each([
  ['/9j/4AAQ', 'data:image/jpeg;base64,/9j/4AAQ'],
  ['iVBORw0KGgo', 'data:image/png;base64,iVBORw0KGgo'],
  ['R0lGODlh', 'data:image/gif;base64,R0lGODlh'],
  ['DATA:image/png;base64,AA', 'DATA:image/png;base64,AA'],
  ['/static/a', '/static/a'],
  ['gap.png', 'gap.png'],
  ['', ''],
])('the picture %s is shown from %s', (given, shown) => expect(toDataUri(given)).toBe(shown))

test('the server reads the place, and takes the proof of it once for an SMS and once for a login', () => {
  const { token, secretKey, jigsawImageBase64 } = newChallenge()
  // The piece is cut from the picture where its gap is.
  const gap = Number(/viewBox="(\d+) /.exec(atob(jigsawImageBase64.split(',')[1]!))![1])
  // The gap is measured on a width of 310 and the client's x on 580. `pointText` scales it back,
  // so the server gets the gap's own number.
  const x = (gap * 580) / 310
  const proof = buildCaptchaVerification(token, x, 580, secretKey)
  // Before the place is solved the proof counts for nothing. Afterwards each use takes it once, so
  // the second login is refused.
  expect(takeProof(proof, 'sms')).toBe(false)
  expect(solves(token, buildPointJson(x, 580, secretKey))).toBe(true)
  expect(['sms', 'login', 'login'].map((use) => takeProof(proof, use as 'sms' | 'login'))).toEqual([
    true,
    true,
    false,
  ])

  const other = newChallenge()
  expect(solves(other.token, buildPointJson(0, 580, other.secretKey))).toBe(false)
})
