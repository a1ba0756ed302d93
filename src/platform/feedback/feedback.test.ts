import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { freeScreen, OverlayHost } from '../overlay'
import { askBack, push, relaunch, useTable } from '../pages/stack'
import { actionSheet, Feedback, hideLoading, modal, showLoading, toast, whileLoading } from '.'

const screen = mount(
  defineComponent(() => () => [h(OverlayHost), h(Feedback)]),
  { attachTo: document.body },
)
const button = (text: string) => screen.findAll('button').find((each) => each.text().startsWith(text))!
const tap = async (text: string) => {
  await flushPromises()
  button(text).element.click()
  await flushPromises()
}

describe('the slot of toast and loading', () => {
  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())

  test('a toast outlives the loading notice that it replaced', async () => {
    showLoading()
    toast('保存成功')
    hideLoading()
    vi.advanceTimersByTime(2900)
    await screen.vm.$nextTick()
    expect(screen.text()).toContain('保存成功')
    vi.advanceTimersByTime(200)
    await screen.vm.$nextTick()
    expect(screen.text()).not.toContain('保存成功')
  })

  test("an earlier toast's end leaves what came after it", async () => {
    toast('一', { duration: 1000 })
    showLoading('上传中')
    vi.advanceTimersByTime(5000)
    await screen.vm.$nextTick()
    expect(screen.text()).toContain('上传中')
    hideLoading()
  })
})

test('what was left behind ends only its own loading notice', async () => {
  let finish = () => {}
  const late = whileLoading(new Promise<void>((resolve) => (finish = resolve)), '保存中...')
  const now = whileLoading(Promise.resolve(7), '加载中')
  expect(await now).toBe(7)
  expect(screen.text()).toBe('')
  showLoading('上传中')
  finish()
  await late
  await flushPromises()
  expect(screen.text()).toBe('上传中')
  hideLoading()
})

describe('a question', () => {
  test('can be read at once: an earlier toast goes, and what loads still says so', async () => {
    toast('请至少选择一名成员')
    void modal({ content: '确认退场吗?' })
    await flushPromises()
    expect(screen.text()).not.toContain('请至少选择一名成员')
    await tap('取消')
    showLoading('上传中')
    void modal({ content: '确认退场吗?' })
    await flushPromises()
    expect(screen.text()).toContain('上传中')
    hideLoading()
    await tap('取消')
  })

  test('makes way for a page that opens above it, and waits below', async () => {
    useTable(['form', 'alarm'].map((path) => ({ path, meta: {} })))
    relaunch('/form')
    const answer = modal({ content: '删除？' })
    push('/alarm')
    await flushPromises()
    expect(screen.get('[role=dialog]').isVisible()).toBe(false)
    askBack()
    await tap('确定')
    expect(await answer).toEqual({ confirmed: true })
  })

  test('goes when whoever it was for has left, even while its action runs', async () => {
    const answer = modal({ content: '删除？', confirm: () => new Promise(() => {}) })
    await tap('确定')
    freeScreen()
    expect(await answer).toEqual({ confirmed: false })
    await flushPromises()
    expect(screen.text()).toBe('')
  })

  test('stays while its action runs, and after it failed', async () => {
    const tries: ((failure?: Error) => void)[] = []
    const save = vi.fn(
      () =>
        new Promise<void>((resolve, reject) => {
          tries.push((failure) => (failure ? reject(failure) : resolve()))
        }),
    )
    const answer = modal({ title: '昵称', input: { value: '小王' }, confirm: save })

    await tap('确定')
    expect(button('确定').element.disabled).toBe(true)
    askBack()
    await flushPromises()
    expect(screen.text()).toContain('昵称')

    tries[0]!(new Error('昵称已存在'))
    await flushPromises()
    expect(screen.text()).toContain('昵称已存在')

    await screen.get('input').setValue('王工')
    await tap('确定')
    tries[1]!()
    expect(await answer).toEqual({ confirmed: true, value: '王工' })
    expect(save.mock.calls).toEqual([['小王'], ['王工']])
  })

  test.each([
    ['the way back', () => askBack()],
    ['the other button', () => tap('取消')],
  ])('is refused by %s', async (_how, refuse) => {
    const answer = modal({ content: '确定删除？' })
    await flushPromises()
    await refuse()
    expect(await answer).toEqual({ confirmed: false })
  })
})

test('a choice answers with its place, and with nothing when it is closed', async () => {
  const actions = [{ name: '拍照' }, { name: '从相册选择' }]
  const chosen = actionSheet({ actions })
  await tap('从相册选择')
  expect(await chosen).toBe(1)

  const closed = actionSheet({ actions })
  await tap('取消')
  expect(await closed).toBeUndefined()
})
