import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { modal, toast } from '@/platform/feedback'
import { NoReply } from '@/platform/network'
import { pageKey, push, relaunch } from '@/platform/pages'
import { topPage, useTable } from '@/platform/pages/stack'
import { CallFailure } from '@/store/modules/plan/calls/failure'
import { useSubmit, type Submit } from './submit'

vi.mock('@/platform/feedback', async (load) => ({
  ...(await load<object>()),
  ...{ modal: vi.fn(), toast: vi.fn() },
}))
beforeEach(() => vi.clearAllMocks())

test.each([
  ['a server', new NoReply('timeout')],
  ['the plan server', new CallFailure(-1, 'System error', {}, new NoReply('timeout'))],
])(
  'a write whose reply was lost may have reached %s: the person is told where to look',
  async (_to, lost) => {
    expect(await useSubmit(() => Promise.reject(lost), { seenIn: '我的项目' }).run()).toBe(false)
    expect(vi.mocked(modal).mock.lastCall?.[0].content).toMatch(/可能已经成功.*“我的项目”/)
    expect(toast).not.toHaveBeenCalled()
  },
)

test.each([
  ['a refusal', {}, '该企业已被注册', '该企业已被注册'],
  ['what changes nothing', { harmless: true }, new NoReply('timeout'), new NoReply('timeout').message],
])('%s is said as it is', async (_what, kind, failure, said) => {
  await useSubmit(() => Promise.reject(failure), kind).run()
  expect(toast).toHaveBeenCalledExactlyOnceWith(said)
  expect(modal).not.toHaveBeenCalled()
})

test('the page below asks again for what may have been written', async () => {
  useTable(['list', 'form'].map((path) => ({ path, meta: {} })))
  relaunch('/list')
  const list = topPage()!
  push('/form')
  let save!: Submit<[]>
  const form = {
    setup: () => void (save = useSubmit(() => Promise.reject(new NoReply('timeout')))),
    render: () => null,
  }
  mount(form, { global: { provide: { [pageKey as symbol]: topPage() } } })
  await save.run()
  expect(list.refreshPage).toBe(true)
})
