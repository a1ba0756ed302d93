/*
 * Runs the whole workbench page against a stubbed fetch that plays the server. Tests set
 * `projects`, `slow` and `refused` to steer its answers, open the page, and then look at the text
 * shown and at the paths collected in `calls`. A test that needs a reload tells the page "show",
 * as if it had come back into view.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { notice } from '@/platform/feedback/notice'
import { pageKey } from '@/platform/pages'
import { OpenPage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { useProjectStore } from '@/store/modules/project'
import Workbench from '../index.vue'

/**
 * In these tests identity '0' is a guest and '1' somebody who gets the modules.
 */
const entry = (projectId: string, identityType: string) => ({
  projectId,
  projectName: projectId,
  identityType,
})

/** The projects of the person, the current one first; a text is the server's refusal. */
let projects: ReturnType<typeof entry>[] | string
let calls: string[]
/** Replies about this project stay away until they are let through. */
let slow: string
let letThrough: () => void
/** The server refuses the call that ends so. */
let refused: string
let page: OpenPage
let shown: VueWrapper

/**
 * The text of the entry names its project, so a test can see whose menu is on the screen.
 */
const menuOf = (projectId: string) => [
  {
    id: 'g',
    text: 'modules',
    children: [{ id: '1', parentId: 'g', text: `crane of ${projectId}`, path: '/x' }],
  },
]

function answer(path: string, projectId: string): unknown {
  // Compared by the end of the path and switched off by an empty text, which every path would end
  // with.
  if (refused && path.endsWith(refused)) return { code: 500, msg: '系统繁忙' }
  if (path.endsWith('userProject')) {
    return typeof projects === 'string'
      ? { code: 500, msg: projects }
      : { code: 200, data: { defaultProject: { id: projects[0]?.projectId }, userProject: projects } }
  }
  // Paths without an answer of their own get a success with null, so the page has to cope with
  // empty data.
  const data = path.endsWith('query-user-menu')
    ? menuOf(projectId)
    : path.endsWith('queryList/0')
      ? { list: [] }
      : null
  return { code: 200, data }
}

beforeEach(() => {
  localStorage.clear()
  storage.set('tocken', 'ann')
  setActivePinia(createPinia())
  ;[calls, slow, refused] = [[], '', '']
  // A new gate for each test. It stays shut until the test calls `letThrough`, and once open it
  // holds nothing back.
  const gate = new Promise<void>((open) => (letThrough = open))
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    const { pathname } = new URL(url)
    calls.push(pathname)
    const { projectId = '' } = JSON.parse(String(body ?? '{}')) as { projectId?: string }
    // The answer is made before the wait, so a late reply carries what was true when it was asked
    // for.
    const reply = answer(pathname, projectId)
    if (slow && projectId === slow) await gate
    return new Response(JSON.stringify(reply))
  })
})
afterEach(() => {
  shown.unmount()
  vi.unstubAllGlobals()
})

async function open() {
  page = new OpenPage({ path: 'pages/staging/index', meta: {} }, '')
  page.visible = true
  shown = mount(Workbench, { global: { provide: { [pageKey as symbol]: page } } })
  await settle()
}
const settle = async () => {
  // One request may follow from the reply to another, so a single flush could stop halfway through
  // the chain.
  for (let round = 0; round < 5; round++) await flushPromises()
}
const asked = (end: string) => calls.filter((path) => path.endsWith(end)).length

test('whoever is not signed in is led to the login, and no server is asked', async () => {
  // Takes back the sign-in that `beforeEach` has just stored.
  localStorage.clear()
  await open()
  expect(shown.text()).toContain('前往登录')
  expect(calls).toEqual([])
})

test.each([
  ['当前用户没有项目', '扫码进场'],
  ['系统繁忙', '重新加载'],
])('a first load that ends with "%s" leads on with "%s"', async (refusal, way) => {
  projects = refusal
  await open()
  expect(shown.find('.workbench button').text()).toBe(way)
})

test('a failed reload leaves the workbench standing', async () => {
  projects = [entry('A', '1')]
  await open()
  // Changed after the first load, so that just the reload fails. The same refusal on a first load
  // would offer the reload button instead.
  projects = '系统繁忙'
  page.tell('show')
  await settle()
  expect(shown.text()).toContain('crane of A')
})

test('shortcuts that did not come can be asked for again', async () => {
  projects = [entry('A', '1')]
  refused = 'commonly-used-function/list'
  await open()
  refused = ''
  const again = shown.findAll('button').find((button) => button.text() === '重新加载')
  await again?.trigger('click')
  await settle()
  // One call from opening and one from the button. Had the button been missing, the optional call
  // above would do nothing and this count would be 1.
  expect(asked('commonly-used-function/list')).toBe(2)
  expect(shown.text()).not.toContain('重新加载')
})

test('a counter that cannot be refreshed says nothing', async () => {
  projects = [entry('A', '1')]
  await open()
  refused = 'accounting'
  // Emptied so that a notice from opening the page can't be taken for one from the refresh.
  notice.value = undefined
  page.tell('show')
  await settle()
  // Shows that the refresh was really tried; without it the silence below would prove nothing.
  expect(asked('accounting')).toBe(2)
  expect(notice.value).toBeUndefined()
})

test('after a switch, nothing of the old project shows, however late its replies come', async () => {
  projects = [entry('A', '1'), entry('B', '1')]
  slow = 'A'
  await open()
  // The server names the first project as the current one, so its answer has to change along with
  // the switch.
  projects = [entry('B', '1'), entry('A', '1')]
  await useProjectStore().switchTo(entry('B', '1') as never)
  await settle()
  // Only now do the held replies about A arrive, after B is already on the screen.
  letThrough()
  await settle()
  expect(shown.text()).toContain('crane of B')
  expect(shown.text()).not.toContain('crane of A')
  // Two calls of each kind, for two projects: the late replies must not set off another round.
  expect([asked('query-user-menu'), asked('statistics'), asked('list')]).toEqual([2, 2, 2])
})

test('a guest who becomes a manager sees the modules at once', async () => {
  projects = [entry('A', '0')]
  await open()
  // The project stays the same and just the identity changes, so a reload that compares project
  // ids alone would miss it.
  projects = [entry('A', '1')]
  page.tell('show')
  await settle()
  expect(shown.text()).toContain('crane of A')
})

test('a guest has no modules, and the server is not asked for any', async () => {
  projects = [entry('A', '0')]
  await open()
  expect(shown.text()).toContain('个人进出记录')
  // Hiding the modules isn't enough: the request itself must not go out.
  expect(asked('query-user-menu')).toBe(0)
})
