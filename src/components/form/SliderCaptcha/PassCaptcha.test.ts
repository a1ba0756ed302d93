/*
 * Runs the captcha through two failed slides and a passed one, with the server's replies and the
 * supply of challenges both faked. The slider isn't dragged; its `verify` event is sent directly.
 * The order matters, because each slide uses the challenge that the one before it left behind.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { notice } from '@/platform/feedback/notice'
import { request } from '@/utils/request'
import PassCaptcha from './PassCaptcha.vue'
import SliderCaptcha from './index.vue'

vi.mock('@/utils/request', () => ({ request: vi.fn() }))

const challenge = (token: string) => ({ token, secretKey: '0123456789abcdef' })
const place = { x: 200, imgWidth: 580 }

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a failed slide brings another challenge; without one, the next slide still counts', async () => {
  const another = vi.fn().mockRejectedValueOnce('网络太慢').mockResolvedValue(challenge('second'))
  const captcha = mount(PassCaptcha, { props: { first: challenge('first'), another } })
  const slider = captcha.getComponent(SliderCaptcha)
  const slide = async (repCode: string) => {
    const reply = { code: 500, msg: '', data: null, repCode }
    vi.mocked(request).mockResolvedValueOnce(reply)
    slider.vm.$emit('verify', place)
    await flushPromises()
    // The text is read before the clock moves on, since the message of a failure only stands until
    // the slider resets after 600 ms.
    const said = captcha.text()
    await vi.advanceTimersByTimeAsync(600)
    return said
  }

  // This failure asks for another challenge and gets the rejection, so the first one stays in use.
  // The next failure asks again and gets `second`, which the passing check must then carry.
  expect(await slide('1')).toContain('验证失败')
  expect(notice.value?.text).toBe('网络太慢')
  expect(await slide('1')).toContain('验证失败')
  expect(another).toHaveBeenCalledTimes(2)
  expect(await slide('0000')).toContain('秒验证成功')
  expect(request).toHaveBeenLastCalledWith(
    expect.objectContaining({ data: expect.objectContaining({ token: 'second' }) }),
  )
  expect(captcha.emitted('passed')).toHaveLength(1)
  expect(captcha.emitted('close')).toHaveLength(1)
})
