import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h, nextTick, withDirectives } from 'vue'

const drawing = '/sample/a.svg'
const [own, blank] = ['/static/img/toux.png', '/static/img/resting.svg']

async function start() {
  vi.resetModules()
  const { useResting, vPicture } = await import('./resting')
  const Text = {
    setup() {
      const { rests, wake } = useResting(() => '<p style="color: red">红</p>')
      return () => h('p', { onClick: wake }, rests.value ? 'rests' : 'shown')
    },
  }
  const picture = (address: string) => withDirectives(h('img'), [[vPicture, address]])
  const page = mount({ render: () => [picture(drawing), picture(own), h(Text)] })
  await nextTick()
  return {
    page,
    seen: () => [...page.findAll('img').map((one) => one.attributes('src')), page.get('p').text()],
    /** The phone ends the app at once: only what is stored by now is left. */
    async kill() {
      const stored = Object.entries(localStorage)
      page.unmount()
      await nextTick()
      localStorage.clear()
      for (const [key, value] of stored) localStorage.setItem(key, value)
    },
  }
}

const hide = (hidden: boolean) => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden)
  document.dispatchEvent(new Event('visibilitychange'))
}

enableAutoUnmount(afterEach)
beforeEach(() => {
  localStorage.clear()
  hide(false)
})

test('what was on screen when the app hung rests at each start, until a tap', async () => {
  const first = await start()
  expect(first.seen()).toEqual([drawing, own, 'shown'])
  await first.kill()
  await (await start()).kill()
  const third = await start()
  expect(third.seen()).toEqual([blank, own, 'rests'])
  await third.page.get('p').trigger('click')
  expect(third.seen()).toEqual([blank, own, 'shown'])
  await third.kill()
  expect((await start()).seen()).toEqual([blank, own, 'rests'])
})

test.each([
  ['in the back', () => hide(true)],
  ['once it was left', () => window.dispatchEvent(new Event('pagehide'))],
])('nothing rests when the phone ended the app %s', async (_when, leave) => {
  const first = await start()
  leave()
  await first.kill()
  hide(false)
  expect((await start()).seen()).toEqual([drawing, own, 'shown'])
})
