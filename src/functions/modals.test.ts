import { beforeEach, expect, test, vi } from 'vitest'
import * as feedback from '@/platform/feedback'
import { messageError, modalConfirm, modalError, modalInput, modalWarning } from './modals'

const modal = vi.spyOn(feedback, 'modal')
const toast = vi.spyOn(feedback, 'toast')
const confirming = (value = '') =>
  modal.mockImplementation(async ({ confirm }) => {
    await confirm?.(value)
    return { confirmed: true }
  })

beforeEach(() => {
  modal.mockReset().mockResolvedValue({ confirmed: false })
  toast.mockReset().mockReturnValue()
})

test('a missing network is never told, whoever asks', async () => {
  const onOk = vi.fn()
  messageError('Network exception')
  await modalWarning('Network exception')
  await modalError({ content: 'Network exception', onOk })
  await modalError(false)
  expect([toast.mock.calls, modal.mock.calls, onOk.mock.calls]).toEqual([[], [], []])
  messageError('Network exception!')
  expect(toast).toHaveBeenCalledWith('Network exception!', { duration: 2000 })
})

test('a failure of the plan store is told in the language of the app', async () => {
  messageError('System error')
  await modalError('System error')
  expect(toast.mock.lastCall?.[0]).toBe('没有收到答复，请检查网络后重试')
  expect(modal.mock.lastCall?.[0]).toMatchObject({ content: '没有收到答复，请检查网络后重试' })
})

test('a question answers, and tells what its action reports', async () => {
  const onCancel = vi.fn()
  expect(await modalConfirm({ content: '删除？', onCancel })).toBe(false)
  expect(onCancel).toHaveBeenCalledTimes(1)
  confirming()
  expect(await modalConfirm({ content: '删除？', onOk: async () => '已删除' })).toBe(true)
  expect(modal.mock.lastCall?.[0]).toMatchObject({ title: '温馨提示', content: '删除？' })
  expect(toast).toHaveBeenCalledWith('已删除', { duration: 2000 })
})

test('a question for a text stays as long as something speaks against that', async () => {
  confirming('')
  const onOk = vi.fn()
  const asked = modalInput({ title: '昵称', check: (value) => (value ? undefined : '请输入昵称'), onOk })
  await expect(asked).rejects.toBe('请输入昵称')
  expect(onOk).not.toHaveBeenCalled()
})
