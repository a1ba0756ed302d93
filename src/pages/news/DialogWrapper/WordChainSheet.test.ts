import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import type { DialogMessage } from '@/store/modules/plan'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { planServer } from '@/store/modules/plan/testServer'
import WordChainSheet from './WordChainSheet.vue'

const chain = (id: number, text: string) =>
  ({
    id,
    dialogId: 1,
    userId: 7,
    type: 'word-chain',
    msg: { uuid: 'a', text: '订餐', list: [{ id: 1, type: 'text', userId: 7, text }] },
  }) satisfies DialogMessage

test('whoever joins an old message again does not take back what they have corrected since', async () => {
  await import('@/store/modules/plan/actions')
  setActivePinia(createPinia())
  const message = chain(10, '1份')
  let isRefused = true
  const calls = planServer({
    'dialog/msg/list': () => ({ list: [message, chain(20, '3份')] }),
    'dialog/msg/wordchain': () => {
      if (isRefused) throw new Error('offline')
      return chain(30, '3份')
    },
  })
  const sent = () => calls.flatMap(([name, { list }]) => (name === 'dialog/msg/wordchain' ? [list] : []))
  saveDialogMsg(message)
  const ComposeSheet = {
    props: ['send'],
    template: '<div><slot /><button class="send" @click="send.run()" /></div>',
  }
  const sheet = mount(WordChainSheet, {
    props: { dialogId: 1, message },
    global: { ...inPage().global, stubs: { ComposeSheet } },
  })
  await sheet.get('.add').trigger('click')
  await sheet.findAll('input').at(-1)?.setValue('加一份')
  for (const times of [1, 2]) {
    await sheet.get('.send').trigger('click')
    await vi.waitFor(() => expect(sent()).toHaveLength(times))
    expect(sent().at(-1)).toMatchObject([{ text: '3份' }, { text: '加一份' }])
    isRefused = false
  }
})
