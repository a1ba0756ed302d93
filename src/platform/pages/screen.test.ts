import { expect, test, vi } from 'vitest'
import { watchScreen } from './screen'

test.each([
  [{}, 1],
  [{ isComposing: true }, 0],
  [{ keyCode: 229 }, 0],
])('Enter with %j ends a text %i times: it may only end a word', (event, times) => {
  watchScreen()
  const box = document.body.appendChild(document.createElement('textarea'))
  const heard = vi.fn()
  box.addEventListener('keydown', heard)
  box.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, ...event }))
  expect(heard).toHaveBeenCalledTimes(times)
})

test.each([
  ['Android covers the end of the page', { height: 500, offsetTop: 0 }, ['0px', '344px']],
  ['an iPhone pushes the page up, too', { height: 500, offsetTop: 244 }, ['244px', '100px']],
  ["a browser's own bar covers nothing", { height: 780, offsetTop: 0 }, ['0px', '0px']],
])('the keyboard: %s', (_case, view, told) => {
  const screen = Object.assign(new EventTarget(), { scale: 1, ...view })
  vi.stubGlobal('visualViewport', screen)
  vi.spyOn(document.documentElement, 'clientHeight', 'get').mockReturnValue(844)
  watchScreen()
  screen.dispatchEvent(new Event('resize'))
  const { style } = document.documentElement
  expect([style.getPropertyValue('--pushed'), style.getPropertyValue('--keyboard')]).toEqual(told)
  vi.unstubAllGlobals()
})
