import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, type Component } from 'vue'
import * as account from '@/common/common'
import { passCaptcha } from '@/components/form/SliderCaptcha/pass'
import { notice } from '@/platform/feedback/notice'
import { inPage } from '@/platform/pages/testPage'
import { startLogin } from '@/session'
import CodeForm from './CodeForm.vue'
import PasswordForm from './PasswordForm.vue'
import RegisterForm from './RegisterForm.vue'
import { useEntrance } from './entrance'
import { oneClickFailure } from './oneClick'

vi.mock('@/common/common')
vi.mock('@/components/form/SliderCaptcha/pass')
vi.mock('@/session', () => ({ startLogin: vi.fn(), thisLogin: () => () => true }))

const accepted = { code: 200, msg: '', data: { token: 'ann' } }
const fine = { code: 200, msg: '', data: null }

beforeEach(() => {
  vi.resetAllMocks()
  let count = 0
  vi.mocked(passCaptcha).mockImplementation(async () => `proof ${++count}`)
  vi.mocked(account.ModifyPassword).mockResolvedValue(fine)
  vi.mocked(account.Modi).mockResolvedValue(accepted)
  vi.mocked(account.logon).mockResolvedValue(accepted)
})
afterEach(() => void vi.useRealTimers())

const said = () => notice.value?.text

function open(form: Component, props = {}) {
  const wrapper = mount(form, { props })
  return async (...values: string[]) => {
    const fields = wrapper.findAll('input')
    for (const [at, value] of values.entries()) await fields[at]!.setValue(value)
    notice.value = undefined
    await wrapper.trigger('submit')
    await flushPromises()
    return said() ?? wrapper.emitted('accepted')?.at(-1)?.[0]
  }
}

const phone = '15400000001'

test.each([
  [PasswordForm, ['1540000001', 'secret'], '请输入正确的手机号'],
  [PasswordForm, [phone, ''], '请输入密码'],
  [CodeForm, ['', '123456'], '请输入手机号'],
  [CodeForm, [phone, ''], '请输入验证码'],
  [RegisterForm, [phone, '', '123456'], '请输入密码'],
  [RegisterForm, [phone, 'secret', ''], '请输入验证码'],
])('what is missing is said before anything is sent: %#', async (form, values, said) => {
  expect(await open(form)(...values)).toBe(said)
  for (const call of [passCaptcha, account.Modi, account.ModifyPassword]) expect(call).not.toHaveBeenCalled()
})

test('a wrong SMS code keeps the proof of the captcha, a refused login wants another', async () => {
  const login = open(CodeForm, { keepsProof: true })
  vi.mocked(account.ModifyPassword).mockRejectedValueOnce('验证码错误')
  expect(await login(phone, '111111')).toBe('验证码错误')
  vi.mocked(account.Modi).mockRejectedValueOnce('')
  expect(await login(phone, '123456')).toBe('登录失败')
  expect(await login(phone, '123456')).toBe('ann')
  expect(vi.mocked(account.Modi).mock.calls.map(([{ captchaVerification }]) => captchaVerification)).toEqual([
    'proof 1',
    'proof 2',
  ])
})

test('a form says what it is told to when the server refuses without a word', async () => {
  vi.mocked(account.Modi).mockRejectedValue('')
  expect(await open(PasswordForm, { refusal: '无效的用户名或密码' })(phone, 'wrong')).toBe(
    '无效的用户名或密码',
  )
  vi.mocked(account.logon).mockRejectedValue('')
  expect(await open(RegisterForm)(phone, 'secret', '123456')).toBe('该账号已注册')
})

test('the next page opens once, when nothing lies above the login any more', async () => {
  vi.useFakeTimers()
  const { page, global } = inPage()
  const next = vi.fn()
  let enter!: ReturnType<typeof useEntrance>
  const login = defineComponent(() => {
    enter = useEntrance()
    return () => null
  })
  mount(login, { global })
  page.setVisible(true)

  enter('ann', next, 1000)
  expect(startLogin).toHaveBeenCalledWith('ann')
  page.setVisible(false)
  vi.advanceTimersByTime(1000)
  expect(next).not.toHaveBeenCalled()
  page.setVisible(true)
  page.setVisible(false)
  page.setVisible(true)
  expect(next).toHaveBeenCalledTimes(1)
})

test.each([
  [{ code: 30003, errMsg: '' }, ''],
  [{ code: 1, errMsg: 'user cancelled' }, ''],
  [{ code: '20202', errMsg: '网络' }, '请开启手机数据流量后重试'],
  [{ code: 1, errMsg: '网络不可用' }, '网络异常，请稍后重试'],
  [{}, '一键登录失败，请使用验证码登录'],
])('a one-tap login that ends with %j says "%s"', (failure, said) => {
  expect(oneClickFailure(failure)).toBe(said)
})
