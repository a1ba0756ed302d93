/*
 * Opens the permission form for user u1 with mocked menus and saves through the button in the
 * title bar. `open` waits for loading and hands back the save step, so a test can change the mocks
 * in between.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import form from './form.vue'

const node = (id: string, ...children: object[]) => ({ id, title: id, children })
const api = vi.hoisted(() => ({ menu: vi.fn(), UserMenu: vi.fn(), SaveMenu: vi.fn() }))
vi.mock('@/utils/api/menuPermissions', () => api)
const closePage = vi.hoisted(() => vi.fn())
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), closePage }))

async function open() {
  const { page, global } = inPage({ id: 'u1' })
  mount(form, { global })
  await flushPromises()
  return async () => {
    page.tell('titleButton', { text: '保存', index: 0 })
    await flushPromises()
  }
}

test('only the clients whose menus came are saved, with exactly what was granted', async () => {
  api.menu.mockResolvedValue({ data: [node('a', node('a1'), node('a2')), node('b')] })
  api.UserMenu.mockImplementation(async ({ managementType }) => {
    // Client 2 fails to load. Saving it anyway would overwrite its unknown grants with an empty
    // list.
    if (managementType === 2) throw '服务器繁忙'
    return { data: managementType === 1 ? [node('a', node('a2'))] : [] }
  })
  const save = await open()
  await save()
  // The parent a is sent along with a2, but its ungranted child a1 is not. Client 3 did answer,
  // with no grants, so its empty list is saved.
  expect(api.SaveMenu.mock.calls).toEqual([
    [{ userId: 'u1', managementType: 1, perms: ['a', 'a2'] }],
    [{ userId: 'u1', managementType: 3, perms: [] }],
  ])
  expect(closePage).toHaveBeenCalledOnce()
})

test('the first refusal ends the saving, and the page stays', async () => {
  api.menu.mockResolvedValue({ data: [node('a')] })
  api.UserMenu.mockResolvedValue({ data: [] })
  const save = await open()
  // The first client is saved and the second refused, so a third call would mean that saving went
  // on after the refusal.
  api.SaveMenu.mockResolvedValueOnce({}).mockRejectedValueOnce('没有权限')
  await save()
  expect(api.SaveMenu).toHaveBeenCalledTimes(2)
  expect(closePage).not.toHaveBeenCalled()
})
