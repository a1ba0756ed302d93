import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { keepFile, readFile, removeAllFiles } from '@/platform/files'
import { runStorage, storage } from '@/platform/storage'
import {
  $checkLogin,
  endLogin,
  erpToken,
  forThisLogin,
  loginTurn,
  personal,
  refuseLogin,
  removeOldUnsent,
  startLogin,
  thisLogin,
  unsentFiles,
  unsentOf,
  userinfo,
} from '.'
import { rememberLogin } from './person'

const person = (name: string) => ({ id: name, userCode: `code ${name}`, name, mobile: '', avater: '' })

/** What the main server answers, by the end of the path; each may take its time. */
let answers: Record<string, (token: string) => unknown>
let calls: string[] = []

beforeEach(() => {
  answers = {
    baseLogin: (token) => ({ baseToken: `erp ${token}` }),
    userinfo: (token) => person(token),
    login_open_im: (token) => ({ openIMToken: `im ${token}` }),
    logout: () => null,
  }
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.stubGlobal('fetch', async (url: string, { headers }: RequestInit) => {
    const name = url.replace(/.*\//, '')
    const token = new Headers(headers).get('token') ?? ''
    calls.push(`${name} ${token}`)
    return new Response(JSON.stringify({ code: 200, msg: '', data: await answers[name]?.(token) }))
  })
  endLogin()
  localStorage.clear()
  calls = []
})
afterEach(() => vi.unstubAllGlobals())

test('a login brings its tokens and its record, and the record stands before the subsystems start', async () => {
  const seen: unknown[] = []
  const stop = loginTurn.on((turn) => seen.push([turn, storage.get('userinfo')]))
  await startLogin('ann')
  stop()
  expect(seen).toEqual([['login', person('ann')]])
  expect(userinfo.value?.name).toBe('ann')
  expect(Object.fromEntries(storage.keys().map((key) => [key, storage.get(key)]))).toEqual({
    tocken: 'ann',
    '__system:userToken__': 'ann',
    baseUserToken: 'erp ann',
    userinfo: person('ann'),
    IMUserID: 'code ann',
    IMTocken: 'im ann',
  })
})

test('the end tells the server first, lets everyone clear up, and leaves only the settings of the phone', async () => {
  await startLogin('ann')
  storage.set('__system:themeConf__', 'dark')
  personal.set('defaultProject', { projectId: '1' })
  runStorage.set('page:1', 'idCardNo=1')
  calls = []
  const turns: unknown[] = []
  const stop = loginTurn.on((turn) => turns.push([turn, storage.get('tocken')]))
  endLogin()
  endLogin()
  stop()
  expect(calls).toEqual(['logout ann'])
  expect(turns).toEqual([['loginEnd', 'ann']])
  expect([storage.keys(), runStorage.keys()]).toEqual([['__system:themeConf__'], []])
  expect([$checkLogin(), userinfo.value]).toEqual([false, undefined])
})

test('late replies of an ended login write nothing, nor does anybody who is too late', async () => {
  const replies: (() => void)[] = []
  const slow = (value: unknown) => () => new Promise((resolve) => replies.push(() => resolve(value)))
  const quick = answers
  answers = { ...quick, userinfo: slow(person('ann')), baseLogin: slow({ baseToken: 'erp ann' }) }
  void startLogin('ann')
  const same = thisLogin()
  await vi.waitFor(() => expect(replies).toHaveLength(2))
  endLogin()
  personal.set('defaultProject', { projectId: '1' })
  expect([same(), storage.keys()]).toEqual([false, []])

  answers = quick
  await startLogin('bob')
  replies.forEach((reply) => reply())
  await new Promise((done) => setTimeout(done))
  expect(userinfo.value?.name).toBe('bob')
  expect(storage.get('baseUserToken')).toBe('erp bob')
})

test('a new login takes over from another person without a trace of them', async () => {
  await startLogin('ann')
  personal.set('userProject', ['hers'])
  answers.baseLogin = () => Promise.reject(new Error('no network'))
  await startLogin('bob')
  expect(storage.keys().sort()).toEqual([
    'IMTocken',
    'IMUserID',
    '__system:userToken__',
    'tocken',
    'userinfo',
  ])
})

test('whoever needs the ERP token waits for the one call that fetches it', async () => {
  storage.set('tocken', 'ann')
  expect(await Promise.all([erpToken(), erpToken()])).toEqual(['erp ann', 'erp ann'])
  expect(await erpToken()).toBe('erp ann')
  expect(calls).toEqual(['baseLogin ann'])
})

test('what somebody began never goes on under the next login, not even by its failure', async () => {
  await startLogin('ann')
  const goOn = vi.fn()
  const late = new Promise((resolve) => setTimeout(resolve, 5))
  void forThisLogin(late).then(goOn)
  void forThisLogin(late.then(() => Promise.reject(new Error('refused')))).catch(goOn)
  await startLogin('bob')
  await new Promise((done) => setTimeout(done, 20))
  expect(goOn).not.toHaveBeenCalled()
})

test.each([
  ['another tab', window, 'storage'],
  ['a page that was asleep', window, 'pageshow'],
  ['a tab that was in the background', document, 'visibilitychange'],
])(
  'after a login elsewhere, %s begins anew and does nothing in the next name',
  async (_who, place, event) => {
    vi.resetModules()
    storage.set('tocken', 'ann')
    const { onLoginElsewhere, personal, token } = await import('./person')
    const begin = vi.fn()
    onLoginElsewhere(begin)
    place.dispatchEvent(new Event(event))
    personal.set('typed', 'hers')
    expect([begin.mock.calls.length, token()]).toEqual([0, 'ann'])
    storage.set('tocken', 'bob')
    personal.set('typed', 'hers again')
    expect([storage.get('typed'), token()]).toEqual(['hers', ''])
    place.dispatchEvent(new Event(event))
    expect(begin).toHaveBeenCalledTimes(1)
  },
)

test.each([
  ['the same person', 'ann', 'secret'],
  ['the next one', 'bob', undefined],
])('a tab that the phone had closed opens as it was for %s', async (_who, login, found) => {
  const open = async () => {
    vi.resetModules()
    const { onLoginElsewhere } = await import('./person')
    onLoginElsewhere(() => {})
  }
  storage.set('tocken', 'ann')
  await open()
  runStorage.set('pages', 'secret')
  storage.set('tocken', login)
  await open()
  expect(runStorage.get('pages')).toBe(found)
})

const photo = '_doc/0123456789abcdef01234567.jpg'

test.each([
  ['the server ended the login', refuseLogin, 'ann', [true, true, true]],
  ['somebody else came in between', refuseLogin, 'bob', [true, false, true]],
  ['the person left', endLogin, 'ann', [false, false, false]],
])('what was written waits for who wrote it: %s', async (_when, end, next, left) => {
  const files = loginTurn.on((turn) => turn === 'loginEnd' && void removeAllFiles(unsentFiles()))
  await startLogin('ann')
  await keepFile(new Blob(['x']), photo)
  await keepFile(new Blob(['x']), '_doc/other.jpg')
  const form = () => unsentOf('form')
  const worker = () => unsentOf('worker', runStorage)
  form().data = { name: '甲公司', photos: [photo] }
  worker().data = { name: '李四' }
  const found = async () => [!!form().data, !!worker().data, !!(await readFile(photo))]
  end()
  expect([form().data, worker().data]).toEqual([undefined, undefined])
  if (next !== 'ann') {
    await startLogin(next)
    expect([form().data, worker().data]).toEqual([undefined, undefined])
    endLogin()
  }
  await startLogin('ann')
  expect(await found()).toEqual(left)
  expect(await readFile('_doc/other.jpg')).toBeUndefined()
  endLogin()
  files()
})

test('what was on its way when the app was closed may have arrived; what nobody comes back to goes after a month', async () => {
  await startLogin('ann')
  Object.assign(unsentOf('form'), { data: '甲', state: 'sending', seenIn: '我的企业' })
  const restart = () => rememberLogin('ann')
  restart()
  expect(unsentOf('form')).toMatchObject({ data: '甲', state: 'unknown', seenIn: '我的企业' })
  const month = 30 * 24 * 3600_000
  removeOldUnsent(Date.now() + month - 1000)
  restart()
  expect(unsentOf('form').data).toBe('甲')
  removeOldUnsent(Date.now() + month + 1000)
  restart()
  expect(unsentOf('form').data).toBeUndefined()
})
