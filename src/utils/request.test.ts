/*
 * Checks where a call goes, which login headers it carries, and how each kind of reply ends.
 * Settings and session are mocked and `fetch` is replaced, so a test sets `login` and `answer`,
 * makes a call, then reads `sent` or the login that is left. All of this is shared state that
 * `beforeEach` resets. The session mock keeps the rule that work begun under one login never
 * settles under another.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { showLoading } from '@/platform/feedback'
import { notice } from '@/platform/feedback/notice'

// Each service has its own host, so the address alone shows which one a path was sent to.
vi.mock('@/settings', () => ({
  reached: new Map(),
  baseURL: 'http://main:8081',
  planURL: 'http://plan:8093',
  erpURL: 'http://erp:8093',
  oaURL: 'http://oa:8093',
  adurl: 'http://ad:8093',
  aiUrl: 'http://ai:8093',
  qiyeUrl: 'http://training:8063',
  apiAddr: 'http://im:10002',
}))

/**
 * `vi.mock` is lifted to the top of the module, so the object its factory uses has to be lifted
 * with it.
 */
const login = vi.hoisted(() => ({ tocken: '', baseUserToken: '' }))
vi.mock('@/session', () => ({
  token: () => login.tocken,
  forThisLogin: (work: Promise<unknown>) => {
    const own = login.tocken
    // Once the work ends under another token, this waits on a promise that never settles, so the
    // caller hears neither result nor failure.
    return work.finally(() => own === login.tocken || new Promise(() => {}))
  },
  erpToken: async () => login.baseUserToken,
  // Emptying the token is how the tests see that a login was ended.
  refuseLogin: () => (login.tocken = ''),
}))

/**
 * Loaded dynamically, when the mocks and the `login` they read are in place.
 */
const { get, path, post, request } = await import('./request')

interface Sent {
  url: string
  method: string
  headers: Headers
  body: unknown
}
let sent: Sent[] = []
let answer: (sent: Sent) => Response | Promise<Response>

/**
 * Gives a function and not a Response, because a body can be read only once and each call needs a
 * fresh one.
 */
const reply =
  (body: unknown, status = 200) =>
  () =>
    new Response(JSON.stringify(body), { status })

beforeEach(() => {
  // Changes the object in place, since the session mock holds on to this very one.
  Object.assign(login, { tocken: '', baseUserToken: '' })
  sent = []
  answer = reply({ code: 200, msg: '', data: null })
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    const call = { url, method: init.method!, headers: new Headers(init.headers), body: init.body }
    // Recorded before the answer, so calls that then fail are counted too.
    sent.push(call)
    return answer(call)
  })
})
afterEach(() => vi.unstubAllGlobals())

test.each([
  ['/app-api/user/userinfo', 'http://main:8081/app-api/user/userinfo'],
  ['/api/qrcode/createQrcode', 'http://main:8081/api/qrcode/createQrcode'],
  ['/erp-api/a', 'http://erp:8093/erp-api/a'],
  ['/oa-api/a', 'http://oa:8093/oa-api/a'],
  ['/plan-api/plan/plan-api/a', 'http://plan:8093/api/plan/plan-api/a'],
  ['/ad-api/api/v3/a', 'http://ad:8093/api/v3/a'],
  ['/ai-api/a', 'http://ai:8093/ai-api/a'],
  ['/api/ai/a', 'http://ai:8093/api/ai/a'],
  ['/app-api/link?to=http://x', 'http://main:8081/app-api/link?to=http://x'],
  ['https://elsewhere/a', 'https://elsewhere/a'],
])('%s goes to %s', async (url, address) => {
  await request({ url })
  expect(sent[0]).toMatchObject({ url: address, method: 'GET' })
})

test.each([
  ['nobody signed in', {}, '/app-api/a', { 'app-token': '', token: null }],
  ['signed in', { tocken: 't' }, '/app-api/a', { 'app-token': 't', token: 't' }],
  ['an ERP path', { tocken: 't', baseUserToken: 'e' }, '/erp-api/a', { 'app-token': 't', token: 'e' }],
  ['no ERP token yet', { tocken: 't' }, '/erp-api/a', { 'app-token': 't', token: null }],
  ['a full address of ours', { tocken: 't' }, 'http://plan:8093/a', { 'app-token': 't', token: 't' }],
  ['another port', { tocken: 't' }, 'http://plan:80/a', { 'app-token': null, token: null }],
  ['a host like ours', { tocken: 't' }, 'http://main.x.com:8081/a', { 'app-token': null, token: null }],
  ['ours as a user name', { tocken: 't' }, 'http://main.x.com:8081/a', { 'app-token': null, token: null }],
])('login headers with %s', async (_case, stored, url, headers) => {
  Object.assign(login, stored)
  await request({ url, header: { 'Client-Type': 'x' } })
  // The ERP token is asked for first when there is none.
  const { headers: out } = sent.at(-1)!
  // The caller passed 'x', and in every row the request's own value wins.
  expect(out.get('Client-Type')).toBe('app')
  for (const [name, value] of Object.entries(headers)) expect(out.get(name)).toBe(value)
})

test('nothing goes on beyond the end of the login that began it', async () => {
  const settled = vi.fn()
  const ask = (url: string) => void request({ url }).then(settled, settled)
  login.tocken = 'ann'
  ask('/erp-api/waits/for/its/token')
  // The first call is still waiting for its ERP token when the login changes, so it is never sent
  // and only the second address shows up in `sent`.
  login.tocken = 'bob'
  // The login becomes 'new' while this reply is on its way. Its 401 belongs to 'bob' and must not
  // end the new login.
  answer = changesLogin
  ask('/app-api/a')
  // A timer runs after the pending promise steps, so whatever was going to settle has done so by
  // now.
  await new Promise((done) => setTimeout(done))
  expect([sent.map(({ url }) => url), login.tocken]).toEqual([['http://main:8081/app-api/a'], 'new'])
  expect(settled).not.toHaveBeenCalled()
})

test("a caller's token goes out only while the login has none", async () => {
  const call = { url: '/app-api/a', header: { token: 'mine' } }
  await request(call)
  login.tocken = 't'
  await request(call)
  expect(sent.map(({ headers }) => headers.get('token'))).toEqual(['mine', 't'])
})

// An empty text sends no body. For a GET, fields that are undefined are left out, and a query
// already in the address is continued with '&'.
test('data is the body of a POST and the query of a GET', async () => {
  await post('/app-api/a', { name: '塔吊 & 升降机' })
  await post('/app-api/a', '')
  await get('/app-api/a?x=1', { name: 'a&b', none: undefined })
  expect(sent.map(({ url, body }) => [url.replace(/.*app-api/, ''), body])).toEqual([
    ['/a', '{"name":"塔吊 & 升降机"}'],
    ['/a', undefined],
    ['/a?x=1&name=a%26b', undefined],
  ])
})

// Only the filled-in values are escaped; the slashes of the template itself stay.
test('what is filled into a path stays one piece of it', () => {
  expect(path`/info/${'a/../b?c#d%'}/${7}`).toBe('/info/a%2F..%2Fb%3Fc%23d%25/7')
})

// The last column is 'resolves' or the exact value of the rejection, which is the bare message and
// not an Error. A code has to be a number: '200' as text is refused.
test.each([
  ['success', { code: 200, msg: 'm' }, '/app-api/a', {}, 'resolves'],
  ['success by 0', { code: 0, msg: 'm' }, '/app-api/a', {}, 'resolves'],
  ['a code that is text', { code: '200', msg: 'm' }, '/app-api/a', {}, 'm'],
  ['a refusal', { code: 500, msg: '当前用户没有项目' }, '/app-api/a', {}, '当前用户没有项目'],
  ['a reply that is no result', 'hello', '/app-api/a', {}, ''],
  ['a refusal asked for raw', { code: 500, msg: 'm' }, '/app-api/a', { raw: true }, 'resolves'],
  ['a call that reads the code', { code: 500, msg: 'm' }, '/app-api/user/realNameState', {}, 'resolves'],
])('%s', async (_case, body, url, options, outcome) => {
  answer = reply(body)
  const ended = request({ url, options })
  if (outcome === 'resolves') expect(await ended).toEqual(body)
  else await expect(ended).rejects.toBe(outcome)
})

const rejected = reply({ code: 401, msg: 'token无效' })
/**
 * The login changes only after a tick, when the request is already out.
 */
const changesLogin = async () => {
  await Promise.resolve()
  login.tocken = 'new'
  return rejected()
}

// The last column is the token left afterwards: empty when the 401 ended the login, 'old' when it
// was left alone. The ERP row has no ERP token, because `beforeEach` cleared it, so the refusal
// says nothing about the login.
test.each([
  ['ends the login', '/app-api/a', {}, rejected, ''],
  ['ends it for a caller that reads the code', '/app-api/user/realNameState', {}, rejected, ''],
  ['leaves it to a raw caller', '/app-api/a', { raw: true }, rejected, 'old'],
  ['says nothing when the ERP token was missing', '/erp-api/a', {}, rejected, 'old'],
  ['says nothing when it comes from elsewhere', 'http://elsewhere/a', {}, rejected, 'old'],
])('a 401 %s', async (_case, url, options, answers, left) => {
  login.tocken = 'old'
  answer = answers
  // Most rows reject, but only the token matters here.
  await request({ url, options }).catch(() => {})
  expect(login.tocken).toBe(left)
})

test('without a login it says so in words for people, and keeps what a login itself answers', async () => {
  login.tocken = ''
  answer = rejected
  await expect(get('/app-api/a')).rejects.toBe('请先登录')
  answer = reply({ code: 401, msg: '密码错误' })
  await expect(get('/app-api/login')).rejects.toBe('密码错误')
})

// The HTTP status outweighs the body: a 401 inside a 500 reply leaves the login as it was. A
// refused status carries its sentence in `message`, a missing reply in `errMsg`.
test('another HTTP status and a missing reply are told in a sentence', async () => {
  login.tocken = 't'
  answer = reply({ code: 401 }, 500)
  await expect(get('/app-api/a')).rejects.toMatchObject({ message: expect.stringMatching(/稍后再试/) })
  answer = () => Promise.reject(new TypeError('Failed to fetch'))
  await expect(get('/app-api/a')).rejects.toMatchObject({ errMsg: expect.stringContaining('网络') })
  expect(login.tocken).toBe('t')
})

// The notice is put up before the call. By default a failed connection clears it, while `load:
// false` leaves it to whoever showed it.
test.each([
  [undefined, undefined],
  [false, '加载中'],
])('with `load` %s a failed connection leaves the loading notice %s', async (load, left) => {
  showLoading()
  answer = () => Promise.reject(new TypeError('Failed to fetch'))
  await request({ url: '/app-api/a', options: { load } }).catch(() => {})
  expect(notice.value?.text).toBe(left)
})
