import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import { actionSheet, toast } from '@/platform/feedback'
import { NoReply } from '@/platform/network'
import { offers, putAside } from '@/platform/offers'
import { relaunch } from '@/platform/pages'
import { useTable } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { unsentThings } from '@/session'
import { forgetPerson, keepUser, rememberLogin } from '@/session/person'
import { held } from '@/store/modules/plan/testServer'
import unsaved from '@/subsystems/unsaved'
import { useAutoSave, type AutoSave } from './autoSave'

vi.mock('@/platform/feedback', async (load) => ({
  ...(await load<object>()),
  ...{ actionSheet: vi.fn(), toast: vi.fn() },
}))

const lost = () => Promise.reject(new NoReply('unreachable'))
const refused = () => Promise.reject('没有权限')

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  storage.set('tocken', 'ann')
})

let notes = 0

/** A text that a server has, and a place where it is written. `how` are the outcomes of the next writes. */
function open(has = shallowRef('旧'), how: (() => Promise<unknown>)[] = [], name = `note ${notes++}`) {
  const sent: string[] = []
  let auto!: AutoSave<string>
  const save = async (next: string) => {
    sent.push(next)
    await how.shift()?.()
    has.value = next
  }
  const setup = () =>
    void (auto = useAutoSave(() => has.value, {
      save,
      name,
      latest: name ? async () => has.value : undefined,
    }))
  const wrapper = mount({ setup, render: () => null })
  return { auto, has, sent, close: () => wrapper.unmount() }
}

const reconnect = async () => {
  for (const onLine of [false, true]) {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(onLine)
    window.dispatchEvent(new Event(onLine ? 'online' : 'offline'))
    await flushPromises()
  }
}

test('an answer settles only what it answers', async () => {
  const { answer, release } = held(undefined)
  const { auto, sent } = open(undefined, [() => answer])
  auto.set('支模')
  await flushPromises()
  auto.write('支模，')
  auto.set('支模，拆模')
  expect(sent).toEqual(['支模'])
  release()
  await flushPromises()
  expect(sent).toEqual(['支模', '支模，拆模'])

  auto.write('支模，拆模，养')
  await flushPromises()
  expect([auto.value, sent.length]).toEqual(['支模，拆模，养', 2])
})

test('what found no network says so, and is sent once there is one', async () => {
  const { auto, has } = open(undefined, [lost])
  auto.set('新')
  await flushPromises()
  expect([auto.value, auto.trouble]).toEqual(['新', '还没有保存，有网络后会自动保存'])
  await reconnect()
  expect([has.value, auto.trouble, auto.busy]).toEqual(['新', undefined, false])
})

test('what arrived though its answer was lost is not written again, and is nobody else’s', async () => {
  const has = shallowRef('旧')
  const { auto, sent } = open(has, [() => ((has.value = '新'), lost())])
  auto.set('新')
  await flushPromises()
  auto.write('新的')
  await reconnect()
  expect([has.value, sent]).toEqual(['新的', ['新', '新的']])
  expect(actionSheet).not.toHaveBeenCalled()
})

test.each([
  ['their own', 0, '我的', undefined],
  ['the colleague’s', 1, '同事的', undefined],
  ['neither yet', undefined, '同事的', '同事也改了这里，您写的还没有保存'],
])('who finds that a colleague has written there keeps %s', async (_which, choice, kept, trouble) => {
  vi.mocked(actionSheet).mockResolvedValueOnce(choice)
  const { auto, has } = open()
  auto.write('我')
  has.value = '同事的'
  auto.set('我的')
  await flushPromises()
  expect([has.value, auto.trouble]).toEqual([kept, trouble])
  expect(auto.value).toBe(trouble ? '我的' : kept)
})

test('of two long texts, the choice shows where they differ', async () => {
  const common = '模板支设前先弹线，'.repeat(20)
  const { auto, has } = open(shallowRef(common))
  auto.write(`${common}六点浇筑`)
  has.value = `${common}改到明早`
  auto.save()
  await flushPromises()
  const { actions } = vi.mocked(actionSheet).mock.lastCall![0]
  expect(actions.map(({ subname }) => subname)).toEqual([
    expect.stringMatching(/^….{20}六点浇筑$/),
    expect.stringMatching(/^….{20}改到明早$/),
  ])
})

test('refused words stay, and are sent again only when the person wants it; a refused switch goes back', async () => {
  const words = open(undefined, [refused])
  words.auto.set('新')
  await flushPromises()
  words.auto.save()
  await flushPromises()
  expect([words.auto.value, words.auto.trouble, words.sent]).toEqual(['新', '没有保存：没有权限', ['新']])
  words.auto.undo()
  expect([words.auto.value, words.auto.trouble]).toEqual(['旧', undefined])

  const other = open(undefined, [refused], '')
  other.auto.set('开')
  await flushPromises()
  expect(other.auto.value).toBe('旧')
  expect(toast).toHaveBeenCalledExactlyOnceWith('没有权限')
})

test('what was refused goes out by itself once the same person has signed in again', async () => {
  const signIn = () => {
    rememberLogin('ann')
    keepUser({ id: '7', userCode: 'ann', name: 'Ann', mobile: '', avater: '', realNameState: 'Y' })
  }
  signIn()
  const first = open(undefined, [() => Promise.reject('登录已过期')], 'name')
  first.auto.set('新')
  await flushPromises()
  first.close()
  forgetPerson()
  signIn()
  const next = open(first.has, [], 'name')
  await flushPromises()
  expect([first.has.value, next.sent, next.auto.trouble]).toEqual(['新', ['新'], undefined])
  forgetPerson()
})

test('who leaves the page has it saved; what has to wait is there on their return, and for nobody else', async () => {
  const first = open(undefined, [lost], 'title')
  first.auto.write('新')
  first.close()
  await flushPromises()
  expect(toast).toHaveBeenCalledExactlyOnceWith('您写的内容还没有保存，有网络后会自动保存')
  expect(unsentThings()).toHaveLength(1)

  const back = open(first.has, [], 'title')
  expect(back.auto.value).toBe('新')
  await reconnect()
  expect([first.has.value, back.auto.trouble, first.sent.length + back.sent.length]).toEqual([
    '新',
    undefined,
    2,
  ])

  const last = open(undefined, [lost], 'title')
  last.auto.set('只给安')
  await flushPromises()
  forgetPerson()
  storage.set('tocken', 'bob')
  await reconnect()
  expect([open(undefined, [], 'title').auto.value, last.sent]).toEqual(['旧', ['只给安']])
})

test('after the phone has closed the app, a notice leads to words that are not saved yet; put aside, it leaves them', async () => {
  useTable(['work', 'task'].map((path) => ({ path, meta: {} })))
  relaunch('/task?id=7')
  const { auto, close } = open(undefined, [lost, lost])
  auto.set('六层支模')
  await flushPromises()
  close()
  relaunch('/work')
  void unsaved.start?.()
  expect(offers.value).toMatchObject([{ text: '六层支模', page: '/task?id=7' }])
  relaunch('/task?id=7')
  await flushPromises()
  expect([offers.value, unsentThings().length]).toEqual([[], 1])

  relaunch('/work')
  void unsaved.start?.()
  putAside(offers.value[0]!)
  expect([offers.value, unsentThings().length]).toEqual([[], 1])
})
