import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { currentDetail, currentProject, noProject, unverified, useProjectStore } from '.'

const tower = { projectId: 1, projectName: '塔楼', identityType: 1, projectUserId: 'u1' }
const tunnel = { projectId: 2, projectName: '隧道', identityType: '2', projectUserId: 'u2' }

/** What the server answers now, by the path; a text is a refusal. Held replies wait for `release`. */
let chosen: number
let answers: Record<string, () => unknown>
let calls: string[]
let held: { path: string; release: () => void }[]
let holding: string[]

const list = () => ({
  defaultProject: { id: chosen, commentId: `c${chosen}`, postName: `post ${chosen}` },
  userProject: [tower, tunnel],
})

beforeEach(() => {
  localStorage.clear()
  storage.set('tocken', 'ann')
  setActivePinia(createPinia())
  chosen = 1
  ;[calls, held, holding] = [[], [], []]
  answers = {
    userProject: list,
    detail: () => ({ id: chosen, supervise_unique_id: `site ${chosen}` }),
    changeProject: () => null,
  }
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.stubGlobal('fetch', async (url: string) => {
    const path = Object.keys(answers).find((name) => url.includes(name)) ?? ''
    // Other subsystems ask for things of their own.
    if (path) calls.push(path)
    const data = answers[path]?.()
    if (holding.includes(path)) {
      await new Promise<void>((release) => held.push({ path, release }))
    }
    return new Response(
      JSON.stringify(typeof data === 'string' ? { code: 500, msg: data } : { code: 200, data }),
    )
  })
})
afterEach(() => vi.unstubAllGlobals())

const settled = () => new Promise((done) => setTimeout(done))

test('a page that never saw the workbench learns the project, its community and its key', async () => {
  const [project, detail] = await Promise.all([currentProject(), currentDetail()])
  expect(project).toMatchObject({ projectId: '1', identityType: '1', commentId: 'c1', projectName: '塔楼' })
  expect(detail.supervise_unique_id).toBe('site 1')
  expect(calls).toEqual(['userProject', 'detail'])
})

test.each([
  ['the server says so', () => noProject, noProject],
  ['the list is empty', () => ({ defaultProject: null, userProject: [] }), noProject],
  ['there is no list', () => null, noProject],
  ['the person has not proved who they are', () => unverified, unverified],
])('no project is current when %s', async (_why, answer, reason) => {
  answers.userProject = answer
  await expect(currentProject()).rejects.toBe(reason)
  expect(useProjectStore().entries).toEqual([])
})

test('an answer that nobody can read is a failure, so that the workbench offers to ask again', async () => {
  answers.userProject = () => ({ userProject: [null] })
  await expect(useProjectStore().refresh()).rejects.toThrow()
  expect(useProjectStore().failure).toBeDefined()
})

test('a server that names no project as the current one leaves the first', async () => {
  answers.userProject = () => ({ defaultProject: null, userProject: [tower, tunnel] })
  expect(await currentProject()).toMatchObject({ projectId: '1', commentId: '' })
})

test('without a connection the last project stands, and no one is told that there is none', async () => {
  await currentProject()
  answers.userProject = () => '系统繁忙'
  await expect(useProjectStore().refresh()).rejects.toBe('系统繁忙')
  expect(useProjectStore()).toMatchObject({ failure: '系统繁忙', current: { projectId: '1' } })
  localStorage.removeItem('defaultProject')
  setActivePinia(createPinia())
  await expect(currentProject()).rejects.toBe('系统繁忙')
})

test('what a dead spot kept back comes with the network', async () => {
  answers.userProject = () => '系统繁忙'
  await expect(currentProject()).rejects.toBe('系统繁忙')
  answers.userProject = list
  const network = vi.spyOn(navigator, 'onLine', 'get')
  for (const now of [false, true]) {
    network.mockReturnValue(now)
    window.dispatchEvent(new Event(now ? 'online' : 'offline'))
    await settled()
  }
  network.mockRestore()
  await vi.waitFor(() => expect(useProjectStore().current).toMatchObject({ projectId: '1' }))
})

test('a project outside the list lends the first one neither its community nor its post', async () => {
  chosen = 9
  const { projectName, commentId, postName } = await currentProject()
  expect({ projectName, commentId, postName }).toEqual({
    projectName: '塔楼',
    commentId: '',
    postName: undefined,
  })
})

test('a refused switch changes nothing', async () => {
  await currentDetail()
  const project = useProjectStore()
  answers.changeProject = () => '无权切换'
  await expect(project.switchTo(project.entries![1]!)).rejects.toBe('无权切换')
  expect(project).toMatchObject({ switching: '', current: { projectId: '1' }, detail: { id: 1 } })
})

test('whoever asks for the project during a switch gets the new one', async () => {
  await currentDetail()
  const project = useProjectStore()
  holding = ['changeProject']
  const done = project.switchTo(project.entries![1]!)
  const asked = Promise.all([currentProject(), currentDetail()])
  await vi.waitFor(() => expect(held).toHaveLength(1))
  chosen = 2
  held[0]?.release()
  await done
  expect(await asked).toMatchObject([{ projectId: '2', commentId: 'c2' }, { id: 2 }])
})

test('when the reply to a switch gets lost, the server is asked which project it is', async () => {
  await currentDetail()
  const project = useProjectStore()
  answers.changeProject = () => ((chosen = 2), '没有答复')
  answers.userProject = () => '系统繁忙'
  await expect(project.switchTo(project.entries![1]!)).rejects.toBe('没有答复')
  await expect(currentProject()).rejects.toBe('系统繁忙')
  answers.userProject = list
  expect(await currentDetail()).toMatchObject({ id: 2 })

  answers.changeProject = () => ((chosen = 1), '没有答复')
  await project.switchTo(project.entries![0]!)
  expect(await currentProject()).toMatchObject({ projectId: '1', commentId: 'c1' })
})

test('a switch drops the old project at once, with its late replies, and asks for each thing once', async () => {
  await currentDetail()
  const project = useProjectStore()
  holding = ['userProject', 'detail']
  void project.refresh()
  void project.loadDetail()
  await vi.waitFor(() => expect(held).toHaveLength(2))

  calls = []
  chosen = 2
  const done = project.switchTo(project.entries![1]!)
  await vi.waitFor(() => expect(project.current).toMatchObject({ projectId: '2', identityType: '2' }))
  expect(project.detail).toBeUndefined()
  expect(project.current?.commentId).toBeUndefined()
  expect(storage.get('projectInfo')).toBeUndefined()

  holding = []
  held.forEach(({ release }) => release())
  await done
  await settled()
  expect(project).toMatchObject({ current: { commentId: 'c2', postName: 'post 2' }, detail: { id: 2 } })
  expect(calls.sort()).toEqual(['changeProject', 'detail', 'userProject'])
})

test('a confirmed switch stands even if the list cannot be loaded then', async () => {
  await currentProject()
  const project = useProjectStore()
  answers.userProject = () => '系统繁忙'
  await expect(project.switchTo(project.entries![1]!)).rejects.toBe('系统繁忙')
  expect((await currentProject()).projectId).toBe('2')
  expect(storage.get('defaultProject')).toMatchObject({ projectId: '2' })
})
