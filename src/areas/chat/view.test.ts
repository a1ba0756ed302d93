// @vitest-environment jsdom
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { held, planServer } from '@/store/modules/plan/testServer'
import { useView } from './view'

vi.mock('@/platform/pages', async (original) => ({
  ...(await original<object>()),
  usePage: () => ({ visible: true }),
}))

test('a chat that is opened again while its first visit still loads waits for that', async () => {
  setActivePinia(createPinia())
  const page = held({ dialog: { id: 1, name: '安全' }, list: [] })
  const calls = planServer({ 'dialog/msg/list': () => page.answer })
  saveDialog({ id: 1, name: '安全' })
  const visit = () => {
    const scope = effectScope(true)
    return { view: scope.run(() => useView({ dialogId: 1, msgId: 0 }))!, leave: () => scope.stop() }
  }
  const asked = () => calls.filter(([name]) => name === 'dialog/msg/list').length

  const first = visit()
  await vi.waitFor(() => expect(asked()).toBe(1))
  first.leave()
  const { view, leave } = visit()
  page.release()
  await vi.waitFor(() => expect(view.prepared.value).toBe(true))
  expect(view.failure.value).toBeUndefined()
  leave()
})
