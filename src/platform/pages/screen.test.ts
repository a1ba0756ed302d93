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
