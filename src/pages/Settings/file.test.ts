/*
 * Opens the page for legal texts with addresses of our own origin and checks that an iframe
 * appears for the right folder only.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import File from './file.vue'

vi.mock('@/platform/network', async (real) => ({ ...(await real<object>()), http: async () => ({}) }))

test.each([
  ['static/htmls/web.html?from=login&page=2', true],
  ['main/uploads/login.html', false],
  ['static/htmls/../../main/uploads/login.html', false],
  ['static/htmls/..%2f..%2fmain/login.html', false],
])('%s stands below the title of our legal texts: %s', async (path, stands) => {
  // The origin is the same in each row, so the path alone decides. Plain `..` leads out of the
  // folder once the address is resolved, while `..%2f` keeps its slash encoded and must be refused
  // as well.
  const address = `${location.origin}/${path}`
  const shown = mount(File, inPage({ url: address }))
  await flushPromises()
  expect(shown.find('iframe').exists()).toBe(stands)
})
