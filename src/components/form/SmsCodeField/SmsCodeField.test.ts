/*
 * Clicks the control that sends a code and follows its text through the countdown, a refusal, a
 * bad number and a closed captcha. The captcha and the SMS request are faked, so a test chooses
 * how each ends. Most cases run with and without the captcha, as the texts differ between the two.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SendCode } from '@/common/common'
import { notice } from '@/platform/feedback/notice'
import { passCaptcha } from '../SliderCaptcha/pass'
import SmsCodeField from './index.vue'

vi.mock('@/common/common', () => ({ SendCode: vi.fn() }))
vi.mock('../SliderCaptcha/pass', () => ({ passCaptcha: vi.fn() }))

beforeEach(() => {
  vi.useFakeTimers()
  // The reset drops what an earlier test set, such as a lasting rejection, before the usual answer
  // is put back.
  vi.mocked(SendCode).mockReset().mockResolvedValue({ code: 200, msg: '', data: null })
  vi.mocked(passCaptcha).mockReset().mockResolvedValue('proof')
})
afterEach(() => void vi.useRealTimers())

function field(captcha: boolean, mobile = '15400000001') {
  const wrapper = mount(SmsCodeField, { props: { modelValue: '', captcha, mobile } })
  const control = wrapper.get('.send')
  const send = async () => {
    // Sending goes through promises, so the text is only settled once they are flushed.
    await control.trigger('click')
    await flushPromises()
  }
  return { wrapper, control, send }
}

// With the captcha the count is shown down to 0, which is reached after 60 seconds; without it the
// last number is 1, after 59. One more second ends either count.
test.each([
  [true, '重新发送(60s)', '重新发送(0s)', 60],
  [false, '60秒后重试', '1秒后重试', 59],
])('another code can be had after a minute (captcha: %s)', async (captcha, first, last, seconds) => {
  const { control, send } = field(captcha)
  await send()
  expect(control.text()).toBe(first)
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  expect(control.text()).toBe(last)
  // This click falls into the countdown and must not send, which is why `SendCode` has a single
  // call in the end.
  await send()
  await vi.advanceTimersByTimeAsync(1000)
  expect(control.text()).toBe('获取验证码')
  expect(SendCode).toHaveBeenCalledTimes(1)
})

test.each([true, false])(
  'a refused SMS says why and can be asked for again (captcha: %s)',
  async (captcha) => {
    vi.mocked(SendCode).mockRejectedValue('今天的验证码已用完')
    const { control, send } = field(captcha)
    await send()
    expect([notice.value?.text, control.text()]).toEqual(['今天的验证码已用完', '获取验证码'])
  },
)

// An empty number has its own message with the captcha, and counts as a wrong one without it.
test.each([
  ['', true, '请输入手机号'],
  ['25400000001', true, '请输入正确的手机号'],
  ['', false, '请输入正确的手机号'],
])('the number "%s" gets no SMS', async (mobile, captcha, said) => {
  await field(captcha, mobile).send()
  expect(notice.value?.text).toBe(said)
  // The number is checked before anything else, so neither the captcha nor an SMS is asked for.
  expect([vi.mocked(passCaptcha).mock.calls, vi.mocked(SendCode).mock.calls]).toEqual([[], []])
})

test('nobody who closed the captcha gets an SMS', async () => {
  // `undefined` is what `passCaptcha` gives when it ends without a proof.
  vi.mocked(passCaptcha).mockResolvedValue(undefined)
  const { control, send } = field(true)
  await send()
  expect(SendCode).not.toHaveBeenCalled()
  expect(control.text()).toBe('获取验证码')
})
