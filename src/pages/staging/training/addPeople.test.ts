/*
 * Picks a person from a mocked list and confirms with the title button, to see what goes back to
 * the page that asked.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import AddPeople from './addPeople.vue'

const person = vi.hoisted(() => ({ id: '9', name: '陈铁柱', sex: '男', idCardNo: '990106', teamId: '7' }))
vi.mock('@/utils/api/training', () => ({
  getQiYeList: async () => ({ data: [] }),
  personnelList: async () => ({ data: { records: [person], total: 1 } }),
}))

test('whoever is picked for a training comes with their whole record', async () => {
  const { page, global } = inPage()
  // Replaced before mounting, so that the reply is recorded instead of carried out.
  page.reply = vi.fn()
  const { reply } = page
  const list = mount(AddPeople, { global })
  await flushPromises()
  await list.get('.person').trigger('click')
  page.tell('titleButton', { index: 0, text: '添加' })
  expect(reply).toHaveBeenCalledExactlyOnceWith([person])
})
