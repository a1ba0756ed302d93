/*
 * Drags the piece with pointer events and checks what the slider reports, where the piece ends up
 * and how it reacts to the props by which its parent tells the outcome. Timers and the date are
 * faked, so the wait after a failure and the time shown after a success are exact.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import SliderCaptcha from './index.vue'

beforeEach(() => {
  vi.useFakeTimers()
  // Taking hold of the piece calls this method. Here no real pointer is down that could be
  // captured, so it does nothing.
  Element.prototype.setPointerCapture = () => {}
})
afterEach(() => void vi.useRealTimers())

/** Without a layout, a pixel is a unit. */
async function slide(to: number) {
  const captcha = mount(SliderCaptcha, { props: { show: false } })
  // The captcha is mounted hidden and then shown, so that a drag starts after the change of
  // `show`, not just after mounting.
  await captcha.setProps({ show: true })
  const drag = async (to: number) => {
    const piece = captcha.get('.piece')
    await piece.trigger('pointerdown', { clientX: 100 })
    await piece.trigger('pointermove', { clientX: 100 + to })
    await piece.trigger('pointerup')
  }
  await drag(to)
  return { captcha, drag, left: () => captcha.get<HTMLElement>('.piece').element.style.left }
}

// Below 5 the piece goes home and nothing is reported. The report rounds 300.4 to 300 while the
// piece stays at 300.4, and 492 is the farthest place, the width of 580 less the piece's 88.
test.each([
  [4.9, undefined, 0],
  [5, 5, 5],
  [300.4, 300, 300.4],
  [900, 492, 492],
  [-50, undefined, 0],
])('a drag by %d reports %s and leaves the piece at %d', async (to, reported, place) => {
  const { captcha, left } = await slide(to)
  const payload = captcha.emitted('verify')?.[0]?.[0]
  expect(payload).toEqual(
    reported && expect.objectContaining({ x: reported, imgWidth: 580, pieceSize: 88, between: 10 }),
  )
  expect(left()).toBe(`calc(${place} * var(--rpx))`)
})

test('after a failure the piece goes home and another challenge is wanted', async () => {
  const { captcha, left } = await slide(200)
  await captcha.setProps({ resultStatus: 'fail' })
  expect(captcha.text()).toContain('验证失败')
  // One millisecond short of 600 nothing is wanted yet, which pins the delay from both sides.
  await vi.advanceTimersByTimeAsync(599)
  expect(captcha.emitted('reset')).toBeUndefined()
  await vi.advanceTimersByTimeAsync(1)
  expect(captcha.emitted('reset')).toHaveLength(1)
  expect(left()).toBe('calc(0 * var(--rpx))')
})

test('a passed captcha tells its time and stays as it is', async () => {
  const { captcha, drag } = await slide(200)
  // The drag itself takes no time on the faked clock, so 1230 ms are all that lies between its
  // start and the success.
  vi.advanceTimersByTime(1230)
  await captcha.setProps({ resultStatus: 'success' })
  expect(captcha.text()).toContain('1.23秒验证成功')
  expect(captcha.find('[aria-label="换一张"]').exists()).toBe(false)
  await drag(100)
  expect(captcha.emitted('verify')).toHaveLength(1)
})

test('no second check starts while one is out', async () => {
  const { captcha, drag } = await slide(200)
  await captcha.setProps({ loading: true })
  await drag(100)
  expect(captcha.emitted('verify')).toHaveLength(1)
})
