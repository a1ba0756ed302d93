import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { unsentOf } from '@/session'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { planServer } from '@/store/modules/plan/testServer'
import { postFile, postText } from './sending'

const text = '<p>收到</p>'

test('what was under way when the app was closed is there again', async () => {
  setActivePinia(createPinia())
  planServer({ 'dialog/msg/sendtext': () => new Promise(() => {}) })
  saveDialog({ id: 1, name: '安全' })
  saveDialogMsg({ id: 10, dialogId: 1, userId: 7, type: 'text', msg: { text: '<p>早</p>' } } as never)
  void postText(1, { text })
  await postFile(1, { path: '_doc/裂缝.pdf', name: '裂缝.pdf', size: 9, type: 'application/pdf' })
  Object.assign(unsentOf('task/7/name'), { words: '支模', data: { next: '支模', known: [''] } })
  vi.resetModules()
  const next = await import('./outboxes')
  next.openOutboxes()
  expect(next.outboxOf(1).waiting).toMatchObject([
    { failure: '还没有发出去', message: { msg: { text } } },
    { failure: expect.any(String), message: { msg: { path: '_doc/裂缝.pdf' } } },
  ])
})
