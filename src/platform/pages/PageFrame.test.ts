import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { PageStage, relaunch } from '.'
import { usePageParts } from './PageFrame.vue'
import { useTable } from './stack'

const network = (now: boolean) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(now)
  window.dispatchEvent(new Event(now ? 'online' : 'offline'))
}

test('a page that was opened in a dead spot comes as soon as there is a network again', async () => {
  const fetched = vi.fn(async () => ({ default: { template: '<p>在招</p>' } }))
  fetched.mockRejectedValueOnce(new Error('No network'))
  const waiting = { props: ['failed'], template: `<p>{{ failed ? '加载失败' : '加载中' }}</p>` }
  usePageParts({ loaders: { jobs: fetched }, missing: waiting, waiting })
  useTable([{ path: 'jobs', meta: {} }])
  vi.spyOn(console, 'warn').mockImplementation(() => {})

  network(false)
  relaunch('/jobs')
  const stage = mount(PageStage)
  await vi.waitFor(() => expect(stage.text()).toContain('加载失败'))
  network(true)
  await vi.waitFor(() => expect(stage.text()).toContain('在招'))
})
