import { expect, test, vi } from 'vitest'
import { watchScreen } from './screen'

const iphone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X)'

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
  ['an iPhone with its usual text', iphone, '17px', '100%'],
  ['an iPhone with large text', iphone, '23px', '135%'],
  ['an iPhone with small text, which would zoom in at each field', iphone, '14px', '100%'],
  ['an iPhone with the largest there is', iphone, '53px', '150%'],
  ['another phone, which sizes the page by itself', 'Android', '17px', ''],
])('the text is as large as on %s', async (_case, userAgent, size, root) => {
  vi.resetModules()
  vi.stubGlobal('navigator', { userAgent })
  vi.stubGlobal('CSS', { supports: () => true })
  vi.stubGlobal('getComputedStyle', () => ({ fontSize: size }))
  document.documentElement.style.fontSize = ''
  ;(await import('./screen')).watchScreen()
  expect(document.documentElement.style.fontSize.replace(/\..*%/, '%')).toBe(root)
  vi.unstubAllGlobals()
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
