import { mount } from '@vue/test-utils'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { defineComponent, nextTick, reactive } from 'vue'
import { actionSheet, modal, toast } from '@/platform/feedback'
import { CalledOff, NoReply } from '@/platform/network'
import { askBack, openPaths, pageKey, push, relaunch } from '@/platform/pages'
import { topPage, useTable } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useDraft } from './draft'
import { changedSince, useClosing } from './letters'
import { useSend, useSubmit, type Submit } from './submit'

vi.mock('@/platform/feedback', async (load) => ({
  ...(await load<object>()),
  ...{ modal: vi.fn(), actionSheet: vi.fn(), toast: vi.fn() },
}))
beforeEach(() => {
  vi.clearAllMocks()
  vi.mocked(modal).mockResolvedValue({ confirmed: false })
})

test('a write whose reply was lost may have reached the server: the person is told where to look', async () => {
  const lost = new NoReply('timeout', true)
  expect(await useSubmit(() => Promise.reject(lost), { seenIn: '我的项目' }).run()).toBe(false)
  expect(vi.mocked(modal).mock.lastCall?.[0].content).toMatch(/可能已经成功.*“我的项目”/)
  expect(toast).not.toHaveBeenCalled()
})

test.each([
  ['a refusal', {}, '该企业已被注册', '该企业已被注册'],
  ['what only read', {}, new NoReply('timeout'), new NoReply('timeout').message],
  [
    'what may be done twice',
    { harmless: true },
    new NoReply('timeout', true),
    new NoReply('timeout').message,
  ],
])('%s is said as it is', async (_what, kind, failure, said) => {
  await useSubmit(() => Promise.reject(failure), kind).run()
  expect(toast).toHaveBeenCalledExactlyOnceWith(said)
  expect(modal).not.toHaveBeenCalled()
})

interface Reply {
  arrive: (failure?: unknown) => void
}

test.each([
  ['unchanged', {}, 1, toast, '上次已经提交成功'],
  ['changed by the form alone', { here: '东门' }, 1, toast, '上次已经提交成功'],
  // Until this is read, a second tap sends nothing.
  ['changed since', { name: '东区。请尽快' }, 0, modal, expect.objectContaining({ content: changedSince })],
])('what the server has after a lost reply is what was sent: %s', async (_how, now, done, tell, said) => {
  const letter = { state: 'typed' as const, data: { '': { form: { name: '东区' }, byItself: ['here'] } } }
  const [act, leave] = [vi.fn().mockRejectedValueOnce(new NoReply('timeout', true)), vi.fn()]
  const save = useSend(act, {
    letter,
    isDone: async ({ name }: { name?: string }) => name === '东区' && leave,
  })
  await save.run()
  Object.assign(letter.data[''].form, now)
  await save.run()
  expect([act, leave].map((one) => one.mock.calls.length)).toEqual([1, done])
  expect(tell).toHaveBeenLastCalledWith(said)
})

/** A form above a list, which is sent and waits for its reply. */
function openForm(kind: object = { seenIn: '我的项目' }, pages = 1) {
  push('/form', { id: '7' })
  const page = topPage()!
  const reply = {} as Reply
  let save!: Submit<[]>
  let form = { name: '' }
  const Form = defineComponent({
    setup() {
      form = useDraft(reactive({ name: '' }))
      const close = useClosing(pages)
      save = useSend(async () => {
        await new Promise<void>((resolve, reject) => {
          reply.arrive = (failure) => (failure === undefined ? resolve() : reject(failure))
        })
        close()
      }, kind)
      return () => undefined
    },
  })
  const shown = mount(Form, { global: { provide: { [pageKey as symbol]: page } } })
  page.on('unload', () => void nextTick(() => shown.unmount()))
  return { form, save, reply }
}

const settled = () => new Promise((done) => setTimeout(done))

describe('a form whose outcome is unknown', () => {
  const reload = vi.fn()
  beforeEach(() => {
    storage.set('tocken', 'ann')
    useTable(['list', 'record', 'form'].map((path) => ({ path, meta: {} })))
    relaunch('/list')
    topPage()!.on('refresh', reload)
  })

  test('can be left to look, opens again as it was, and goes once it is known to be done', async () => {
    const { form, save, reply } = openForm()
    form.name = '东区'
    void save.run()
    reply.arrive(new NoReply('timeout', true))
    await settled()
    askBack()
    await settled()
    expect([openPaths(), reload.mock.calls.length]).toEqual([['list'], 1])

    expect(openForm().form.name).toBe('东区')
    expect(vi.mocked(actionSheet).mock.lastCall?.[0].title).toContain('“我的项目”')
    askBack()
    await settled()

    vi.mocked(actionSheet).mockResolvedValueOnce(1)
    expect(openForm().form.name).toBe('东区')
    await settled()
    vi.mocked(actionSheet).mockClear()
    expect(openForm().form.name).toBe('')
    expect(actionSheet).not.toHaveBeenCalled()
  })

  test.each([
    ['its reply is late', []],
    ['its reply is late, and another page lies above it', ['list']],
    ['its reply is lost, and it is known to be done', undefined],
  ])('closes with what a success closes when it was opened again, and %s', async (_when, above) => {
    push('/record')
    const { form, save, reply } = openForm(undefined, 2)
    form.name = '东区'
    void save.run()
    askBack()
    await settled()
    if (!above) {
      reply.arrive(new NoReply('timeout', true))
      vi.mocked(actionSheet).mockResolvedValueOnce(1)
    }
    await settled()
    expect(openForm(undefined, 2).form.name).toBe('东区')
    above?.forEach((page) => push(`/${page}`))
    reply.arrive()
    await settled()
    expect(openPaths()).toEqual(['list', ...(above ?? [])])
  })

  test.each([true, false])(
    'closes wherever it is open once people say that it arrived',
    async (isSaidAbove) => {
      const { form, save, reply } = openForm()
      form.name = '东区'
      void save.run()
      reply.arrive(new NoReply('timeout', true))
      await settled()
      push('/record')
      vi.mocked(actionSheet).mockResolvedValueOnce(isSaidAbove ? 1 : undefined)
      openForm()
      await settled()
      if (!isSaidAbove) {
        askBack()
        askBack()
        vi.mocked(actionSheet).mockResolvedValueOnce(1)
        void save.run()
        await settled()
      }
      expect(openPaths()).toEqual(isSaidAbove ? ['list', 'record'] : ['list'])
    },
  )

  test('is not one that was begun after something else got no reply', async () => {
    const { form, save, reply } = openForm()
    void save.run()
    reply.arrive(new NoReply('timeout', true))
    await settled()
    form.name = '东区'
    await settled()
    askBack()
    await settled()
    // The person is asked first.
    expect(openPaths()).toEqual(['list', 'form'])
  })

  test('leaves nothing behind when it may be done twice, and was saved after it was left', async () => {
    const { form, save, reply } = openForm({ harmless: true })
    form.name = '东区'
    void save.run()
    askBack()
    await settled()
    reply.arrive()
    await settled()
    expect(openForm().form.name).toBe('')
  })

  test.each([
    ['saved', '东区', undefined, undefined],
    ['refused', '东区', '名称已存在', '名称已存在\n您填写的内容还在。\n重新打开就能提交。'],
    ['refused as it began', '', '名称已存在', '名称已存在\n重新打开就能提交。'],
    ['called off', '东区', new CalledOff(), '您填写的内容还在。\n重新打开就能提交。'],
    ['called off with a word', '', new CalledOff('仓库没有钻头'), '仓库没有钻头\n重新打开就能提交。'],
  ])('goes on when it is left, and was %s', async (_how, name, failure, told) => {
    const { form, save, reply } = openForm()
    form.name = name
    void save.run()
    askBack()
    await settled()
    expect(openPaths()).toEqual(['list'])
    expect(toast).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('离开后会继续'))
    reply.arrive(failure)
    await settled()
    expect(reload).toHaveBeenCalledTimes(failure ? 0 : 1)
    expect(vi.mocked(modal).mock.calls.map(([{ content }]) => content)).toEqual(told ? [told] : [])
    expect(openForm().form.name).toBe(failure ? name : '')
  })
})
