import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import type { DialogMessage } from '@/store/modules/plan'
import { planServer } from '@/store/modules/plan/testServer'
import { withdraw } from './operations'
import { outboxOf } from './outboxes'
import { postEdit } from './sending'

vi.mock('@/functions/modals', async (original) => ({
  ...(await original<object>()),
  modalConfirm: ({ onOk }: { onOk: () => Promise<void> }) => onOk(),
}))

test('new words that are still under way go with the message when it is withdrawn', async () => {
  setActivePinia(createPinia())
  planServer({ 'dialog/msg/sendtext': () => new Promise(() => {}) })
  void postEdit(1, 10, { text: '<p>晚</p>' })
  await flushPromises()
  expect(outboxOf(1).waiting).toHaveLength(1)
  await withdraw({ id: 10, dialogId: 1 } as DialogMessage)
  expect(outboxOf(1).waiting).toEqual([])
})
