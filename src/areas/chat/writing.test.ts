// @vitest-environment jsdom
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { effectScope } from 'vue'
import type { DialogMessage } from '@/store/modules/plan'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { planServer } from '@/store/modules/plan/testServer'
import { useWriting } from './writing'

const said = (id: number, userId: number, text: string) =>
  ({ id, dialogId: 1, userId, type: 'text', msg: { text } }) as DialogMessage<'text'>
const own = said(5, 7, '<p>三点开会</p>')
const other = said(6, 8, '<p>几点？</p>')

beforeEach(async () => {
  // The store's actions load with the first one.
  await import('@/store/modules/plan/actions')
  setActivePinia(createPinia())
  planServer()
  saveDialog({ id: 1, name: '安全' })
  saveDialogMsg([own, other])
})

const write = (msgId = 0) => effectScope(true).run(() => useWriting({ dialogId: 1, msgId }))!

test('the draft comes back after an edit, and an answer keeps what was typed', async () => {
  const writing = write()
  writing.text.value = '明天'
  writing.edit(own)
  await flushPromises()
  expect([writing.text.value, writing.editedId.value, writing.replyId.value]).toEqual(['三点开会', 5, 0])

  writing.reply(other, { id: 8, name: '郑海波' })
  await flushPromises()
  expect([writing.text.value, writing.editedId.value, writing.replyId.value]).toEqual(['@郑海波 明天', 0, 6])
  writing.cancel()
  await flushPromises()
  expect([writing.text.value, writing.replyId.value]).toEqual(['@郑海波 明天', 0])
})

test('an answer goes on after another message was edited, and refused words come before what stands there', async () => {
  const writing = write()
  writing.reply(other)
  await flushPromises()
  writing.text.value = '三点'
  writing.edit(own)
  await flushPromises()
  writing.cancel()
  await flushPromises()
  expect([writing.text.value, writing.replyId.value]).toEqual(['三点', 6])
  writing.takeBack({ ...own, msg: { text: '<p>几点？<br>在哪？</p>' } })
  expect(writing.text.value).toBe('几点？\n在哪？\n三点')
})

test('an author who was named for an answer alone goes with it', async () => {
  const writing = write()
  writing.reply(other, { id: 8, name: '郑海波' })
  await flushPromises()
  writing.reply(other, { id: 9, name: '何志远' })
  await flushPromises()
  expect(writing.text.value).toBe('@何志远 ')
  writing.cancel()
  expect(writing.text.value).toBe('')
})

test('a thread has a draft of its own, and always answers its first message', async () => {
  const [chat, thread] = [write(), write(6)]
  chat.text.value = '明天'
  thread.text.value = '三点'
  thread.edit(own)
  thread.cancel()
  await flushPromises()
  expect([chat.text.value, write(6).text.value, thread.replyId.value]).toEqual(['明天', '三点', 6])
})
