import { beforeEach, expect, test, vi } from 'vitest'
import * as feedback from '@/platform/feedback'
import { NoReply } from '@/platform/network'
import * as pages from '@/platform/pages'
import { CallFailure } from '@/store/modules/plan/calls/failure'
import { messageError, modalConfirm, modalError, modalInput, toldOf } from './modals'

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

test('nobody is told of what was called off; all else is told in the language of the app', async () => {
  const over = new NoReply('aborted')
  messageError(toldOf(over))
  await modalError(toldOf(over))
  expect([toast.mock.calls, modal.mock.calls]).toEqual([[], []])
  const failure = new CallFailure(-1, 'Return error')
  messageError(toldOf(failure))
  await modalError(toldOf(failure))
  expect(toast.mock.lastCall?.[0]).toBe('服务器的答复有误，请稍后再试')
  expect(modal.mock.lastCall?.[0]).toMatchObject({ content: '服务器的答复有误，请稍后再试' })
})

test('whoever gets no answer learns that it may have been done, and sees what is there now', async () => {
  const refresh = vi.spyOn(pages, 'refreshPages')
  const lost = new NoReply('unreachable', true)
  confirming()
  const asked = modalConfirm({ content: '发送？', onOk: () => Promise.reject(lost) })
  await expect(asked).rejects.toContain('可能已经成功')
  expect(refresh).toHaveBeenCalledTimes(1)
  expect(toldOf(lost)).toContain('可能已经成功')
  expect(toldOf(new NoReply('unreachable'))).toContain('无法连接')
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
