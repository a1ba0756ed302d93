import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { mayLeave } from './feedback'
import { openOverlay, OverlayHost } from './overlay'
import { askBack, push, relaunch, useTable } from './pages/stack'
import { useWayOut } from './leaving'

test.each([
  ['nothing was filled in closes at once', false, askBack, 0],
  ['something was filled in asks first', true, askBack, 2],
  ['something was filled in goes with its page without a word', true, () => relaunch('/home'), 0],
  ['something is on its way closes at once', true, askBack, 0, true],
])('a sheet in which %s', async (_what, isFilled, leave, open, isBusy = false) => {
  useTable(['home', 'form'].map((path) => ({ path, meta: {} })))
  relaunch('/home')
  push('/form')
  const screen = mount(OverlayHost, { attachTo: document.body })
  const Sheet = {
    emits: ['close'],
    setup: (_: object, { emit }: { emit: (event: 'close') => void }) =>
      void useWayOut(
        () => isFilled,
        () => emit('close'),
        mayLeave,
        () => isBusy,
      ),
    template: '<div role="dialog" />',
  }
  openOverlay(Sheet)
  await flushPromises()
  leave()
  await flushPromises()
  expect(screen.findAll('[role=dialog]')).toHaveLength(open)
  screen.unmount()
})
