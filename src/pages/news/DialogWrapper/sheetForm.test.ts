import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { inPage } from '@/platform/pages/testPage'
import type { DialogMessage } from '@/store/modules/plan'
import { beginVote } from '@/store/modules/plan/api/messages'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { planServer } from '@/store/modules/plan/testServer'
import { useSheetForm } from './sheetForm'

const list = [
  { id: 1, text: '周五' },
  { id: 2, text: '周六' },
]
const vote = { id: 9, dialogId: 1, userId: 7, type: 'vote', msg: { text: '哪天？', list } } as DialogMessage
const lost = () => Promise.reject(new TypeError('Failed to fetch'))

let answer: () => unknown

beforeEach(async () => {
  await import('@/store/modules/plan/actions')
  setActivePinia(createPinia())
  planServer({ 'dialog/msg/vote': () => answer() })
  saveDialog({ id: 1, name: '安全' })
})

function open() {
  const close = vi.fn()
  let sheet!: ReturnType<typeof useSheetForm<{ topic: string }>>
  const setup = () =>
    void (sheet = useSheetForm(reactive({ topic: '' }), { dialogId: 1, part: 'vote', close }))
  const wrapper = mount({ setup, render: () => null }, { global: inPage().global })
  return {
    close,
    sheet,
    send: () =>
      sheet.post(beginVote, {
        dialogId: 1,
        list,
        text: sheet.form.topic,
        uuid: '',
        multiple: 0,
        anonymous: 0,
      }),
    leave: () => wrapper.unmount(),
  }
}

test('a vote that stands in the chat before its answer is lost is done', async () => {
  answer = () => (saveDialogMsg(vote), lost())
  const { sheet, close, send } = open()
  sheet.form.topic = '哪天？'
  await send()
  expect([sheet.form.topic, close.mock.calls]).toEqual(['', [[true]]])
})

test.each([
  ['takes its words along', '哪天？', ''],
  ['leaves those that were changed since', '哪天浇筑？', '哪天浇筑？'],
])('a vote that turns up later %s', async (_what, written, kept) => {
  answer = lost
  const { sheet, send, leave } = open()
  sheet.form.topic = '哪天？'
  await expect(send()).rejects.toBeDefined()
  sheet.form.topic = written
  await flushPromises()
  leave()
  saveDialogMsg(vote)
  expect(open().sheet.form.topic).toBe(kept)
})
