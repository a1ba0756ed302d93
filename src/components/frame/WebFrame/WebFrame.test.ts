/*
 * Checks which addresses get an iframe, what its sandbox allows, and what stands there while the
 * network is away. The requests go to a mocked `http` that answers 200 unless a test says
 * otherwise.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { http, NoReply } from '@/platform/network'
import WebFrame from './index.vue'

// NoReply has to stay the real class, so that a failure made here is the one that the component
// knows; only `http` is replaced.
vi.mock('@/platform/network', async (real) => ({ ...(await real<object>()), http: vi.fn() }))
beforeEach(() => void vi.mocked(http).mockReset().mockResolvedValue({ status: 200, body: '' }))

async function open(address: string) {
  const wrapper = mount(WebFrame, { props: { address, title: '' }, slots: { default: '公告栏' } })
  await flushPromises()
  return wrapper
}

test.each([
  ['https://example.com/a', true],
  ['javascript:alert(1)', false],
  ['data:text/html,x', false],
  ['//example.com', false],
])('the address %s opens: %s', async (address, opens) => {
  expect((await open(address)).find('iframe').exists()).toBe(opens)
})

test('a web page inside a page never has the run of the app', async () => {
  const sandbox = async (address: string) => (await open(address)).get('iframe').attributes('sandbox')
  // A framed page with the app's own origin could reach the app's storage and its document, so it
  // has to lose that origin. A foreign page may keep its own.
  expect(await sandbox(`${location.origin}/sample`)).not.toContain('allow-same-origin')
  expect(await sandbox('https://example.com')).toContain('allow-same-origin')
  expect(await sandbox('https://example.com')).not.toContain('top-navigation')
})

test('without a network the app says so, and opens the page at the next try', async () => {
  // Only the first request fails; the retry gets the 200 again.
  vi.mocked(http).mockRejectedValueOnce(new NoReply('unreachable'))
  const wrapper = await open('https://example.com')
  expect(wrapper.find('iframe').exists()).toBe(false)
  expect(wrapper.text()).toContain('公告栏')
  await wrapper.get('button').trigger('click')
  await flushPromises()
  expect(wrapper.find('iframe').exists()).toBe(true)
  expect(wrapper.text()).not.toContain('公告栏')
})
