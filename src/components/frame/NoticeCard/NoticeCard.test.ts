/*
 * Asks for the notice twice at once and checks that a single dialog stands there, with the way out
 * that fits the options.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { OverlayHost } from '@/platform/overlay'
import { openNotice } from './open'

test.each([
  [true, '前往登录'],
  [false, '立即认证'],
])('one card stands there, however often it is asked for (login: %s)', async (login, way) => {
  const screen = mount(OverlayHost)
  const cards = () => screen.findAll('[role=dialog]').map((card) => card.text())
  const closed = [openNotice({ login }), openNotice({ login })]
  await vi.waitFor(() => expect(cards()).toEqual([expect.stringContaining(way)]))
  // What was closed can be asked for again: the next case does.
  await screen.get('button').trigger('click')
  // Both calls hold the same promise, so closing the one card settles the two.
  await Promise.all(closed)
  expect(cards()).toEqual([])
})
