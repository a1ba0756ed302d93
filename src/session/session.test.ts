import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { keepFile, readFile, removeAllFiles } from '@/platform/files'
import { runStorage, storage } from '@/platform/storage'
import {
  $checkLogin,
  draftKey,
  endLogin,
  erpToken,
  filesAside,
  forThisLogin,
  loginTurn,
  personal,
  refuseLogin,
  removeOldDrafts,
  startLogin,
  thisLogin,
  userinfo,
} from '.'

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

const draft = `${draftKey}pages/Enterprise/create`
const photo = '_doc/0123456789abcdef01234567.jpg'

test.each([
  ['the server ended the login', refuseLogin, 'ann', true],
  ['somebody else comes next', refuseLogin, 'bob', false],
  ['the person left', endLogin, 'ann', false],
])('drafts and their photos when %s', async (_when, end, next, isBack) => {
  const files = loginTurn.on((turn) => turn === 'loginEnd' && void removeAllFiles(filesAside()))
  await startLogin('ann')
  await keepFile(new Blob(['x']), photo)
  await keepFile(new Blob(['x']), '_doc/other.jpg')
  personal.set(draft, { name: '甲公司', photos: [photo] })
  runStorage.set(draft, { name: '李四' })
  end()
  expect([storage.get(draft), runStorage.get(draft)]).toEqual([undefined, undefined])
  await startLogin(next)
  const found = [storage.get(draft), runStorage.get(draft), await readFile(photo)].map(Boolean)
  expect(found).toEqual([isBack, isBack, isBack])
  expect(await readFile('_doc/other.jpg')).toBeUndefined()
  await startLogin('ann')
  expect([storage.get(draft), runStorage.get(draft)]).toEqual([undefined, undefined])
  files()
})

test('a draft to which nobody has come back for a month goes', () => {
  const now = Date.now()
  storage.set('tocken', 'ann')
  personal.set(`${draftKey}old`, { at: now - 31 * 24 * 3600_000 })
  personal.set(`${draftKey}new`, { at: now })
  personal.set(`${draftKey}dialog 7`, '早')
  removeOldDrafts(now)
  expect(storage.keys().sort()).toEqual(['tocken', `${draftKey}dialog 7`, `${draftKey}new`])
})
