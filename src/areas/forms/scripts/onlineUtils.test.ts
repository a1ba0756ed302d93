import { beforeEach, expect, test, vi } from 'vitest'
import { push } from '@/platform/pages'
import { useTable } from '@/platform/pages/stack'
import { inPage } from '@/platform/pages/testPage'
import { personal } from '@/session'
import { rememberLogin } from '@/session/person'
import { request } from '@/utils/request'
import { onlineUtils } from './onlineUtils'

vi.mock('@/utils/request')
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const { page } = inPage()
const tools = onlineUtils(page)
const call = (name: string, ...args: unknown[]) => tools[`onlineUtils.${name}`]!(...(args as never[]))

beforeEach(() => {
  vi.resetAllMocks()
  page.visible = false
  rememberLogin('secret')
  personal.set('userInfo', { id: 7, name: '林晓', token: 'secret' })
  personal.set('defaultProject', { projectId: 'p', projectName: '梧桐里', projectUserId: 'u', key: 'secret' })
})

test('scripts learn who the person is, but nothing that signs them in', () => {
  const person = call('getUserInfo')
  expect(person).toEqual({ id: 7, name: '林晓', projectId: 'p', projectName: '梧桐里', projectUserId: 'u' })
})

test.each(['https://elsewhere.example/x', '//elsewhere.example/x', '\\\\elsewhere.example', ' javascript:x'])(
  'scripts reach our servers only: %s',
  async (url) => {
    await expect(call('request', url)).rejects.toBe('只能请求本系统的接口')
    expect(request).not.toHaveBeenCalled()
  },
)

test.each([
  '/app-api/auth/refresh-token',
  '/x/../app-api/auth/login',
  '/erp-api/%2e%2e/app-api%2Fauth/login?a=1',
  '/ad-api/app-api//auth/login',
  '/app-api/x/..;/auth;a=1/login',
  '/x%3f%2f..%2fapp-api/auth/logout',
  '/x%23/%252e%252e/app-api/%2561uth/logout',
  'app-api/appUserHistory?a=1',
  '/ad-api/APP-API//community-user/./%61ddadmin/',
  '/plan-api/../erp-api/examineRecord;a=1/auditExamine.json',
  '/plan-api/plan/permission/update',
  '/plan-api/users/editdata',
  '/plan-api/file/link',
  '/app-api/community-user/save',
  '/ad-api/api/dialog/msg/sendtext',
  '/plan-api/ai/project/message/query/content',
])(
  'scripts end no login, give no rights, decide nothing and take part in no conversation: %s',
  async (url) => {
    await expect(call('request', url, 'DELETE')).rejects.toBe('表单不能代替您进行这项操作')
    expect(request).not.toHaveBeenCalled()
  },
)

/** What the app itself asks of chats and of the assistant. */
const conversations = import.meta.glob<string>(
  ['@/store/modules/plan/api/{dialogs,messages}.ts', '@/utils/api/{assistant,plainAssistant,aiPushes}.ts'],
  { query: '?raw', import: 'default', eager: true },
)
test('scripts read no conversation, and write to nobody in the name of others', async () => {
  const calls = Object.values(conversations).flatMap((text) =>
    [...text.matchAll(/['`](\/(?:plan-|ai-)?api\/[\w/-]+)/g)].map(([, url]) => url),
  )
  expect(calls).toEqual(expect.arrayContaining(['/api/dialog/one', '/api/dialog/todo', '/ai-api/ai/chat']))
  for (const url of calls) await expect(call('request', url), url).rejects.toBe('表单不能代替您进行这项操作')
})

test.each([
  '/app-api/user-auth/list',
  '/project-api/project-personnel/save',
  '/erp-api/examineRecord/queryExamineRecordList',
  '/plan-api/plan/permission',
  '/app-api/community-user/adminUserList?next=/app-api/auth',
  '/erp-api/system/DataInterface/deposit/Actions/Preview',
  '/erp-api/system/DictionaryData/32/Data/Selector',
  '/erp-api/visualdev/OnlineDev/stock/List',
  '/erp-api/file/Uploader/annex',
  '/plan-api/plan/task/list',
  '/warehouse-api/stock/left',
])(
  'scripts may ask for what a form needs, who is who and how an approval stands, and register workers: %s',
  async (url) => {
    vi.mocked(request).mockResolvedValue({ code: 200, msg: '', data: null })
    await call('request', url, 'POST')
    expect(request).toHaveBeenCalledWith(expect.objectContaining({ url }))
  },
)

test('a script asks like the app does, and gets the answer without what signs somebody in', async () => {
  const data = { name: '林晓', token: 'a', logins: [{ openIMToken: 'b', tocken: 'c', tokens: 3 }] }
  vi.mocked(request).mockResolvedValue({ code: 200, msg: '', data })
  const reply = await call('request', '/app-api/list', 'POST', { a: 1 })
  expect(request).toHaveBeenCalledWith(
    expect.objectContaining({ url: '/app-api/list', method: 'POST', data: { a: 1 } }),
  )
  expect(reply).toEqual({ code: 200, msg: '', data: { name: '林晓', logins: [{ tokens: 3 }] } })
})

test('what a script hears that the login is over is its own business', async () => {
  vi.mocked(request).mockResolvedValue({ code: 401, msg: 'token无效', data: null })
  await expect(call('request', '/app-api/list', 'GET', {}, { TOKEN: 'x' })).rejects.toBe('token无效')
  expect(request).toHaveBeenCalledWith(expect.objectContaining({ options: { load: false, raw: true } }))
})

test('a script leads elsewhere once after a tap, from the page that people see', () => {
  const tap = () => window.dispatchEvent(new Event('pointerdown'))
  tap()
  call('route', '/pages/a')
  page.visible = true
  call('route', '/pages/b')
  call('route', '/pages/c')
  tap()
  call('route', '/pages/d')
  expect(vi.mocked(push).mock.calls).toEqual([['/pages/b'], ['/pages/d']])
})

test('a script leads to an approval, but not past it to the decision', () => {
  useTable(['erpDetail', 'audit'].map((name) => ({ path: `pages_examine/${name}`, meta: { isInner: true } })))
  page.visible = true
  for (const target of [
    '/pages_examine/audit?a=/pages_examine/erpDetail?',
    '/pages_examine/erpDetail?id=1',
  ]) {
    window.dispatchEvent(new Event('pointerdown'))
    call('route', target)
  }
  expect(vi.mocked(push).mock.calls).toEqual([['/pages_examine/erpDetail?id=1']])
})
