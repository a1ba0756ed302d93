/*
 * Submits the password form and the account deletion against faked requests, and checks the
 * notice, the calls and whether the login ends. The other tests cover the legal texts with their
 * operator's details, and the warning about what was not sent. The forms and the tests share one
 * faked `userinfo`, which is filled again before each test.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { ref, type Component } from 'vue'
import { ModifyPassword, word } from '@/common/common'
import { inventedDetails, nameOperator } from '@/operator'
import { notice } from '@/platform/feedback/notice'
import { inPage } from '@/platform/pages/testPage'
import { endLogin, loseLogin, refreshUser, userinfo } from '@/session'
import { appUserHistory } from '@/utils/api/account'
import CancelAccount from './CancelAccount.vue'
import agreement from './legal/agreement.html?raw'
import privacy from './legal/privacy.html?raw'
import { tellUnsent } from './unsent'
import Word from './word.vue'

vi.mock('@/common/common')
vi.mock('@/utils/api/account')
// The later spread wins: the session stays real except for these four, so no test ends or
// refreshes a real login.
vi.mock('@/session', async (load) => ({
  ...(await load<object>()),
  ...{ endLogin: vi.fn(), loseLogin: vi.fn(), refreshUser: vi.fn(), userinfo: ref() },
}))

const fine = { code: 200, msg: '', data: null }
/**
 * The same ref under a wider type, so that a test can put in a partial user or none.
 */
const who: { value: unknown } = userinfo

beforeEach(() => {
  // The reset also drops replies that a test has set, so the good ones must be given after it.
  vi.resetAllMocks()
  notice.value = undefined
  who.value = { id: '1001', mobile: '15400000001' }
  vi.mocked(ModifyPassword).mockResolvedValue(fine)
  vi.mocked(word).mockResolvedValue(fine)
  vi.mocked(appUserHistory).mockResolvedValue(fine)
})

/**
 * Values go into the fields in the order in which these stand on the page. The submit is triggered
 * on the root element of the component, and the text of the notice is the result.
 */
async function submit(component: Component, field: string, ...values: string[]) {
  const { global } = inPage()
  const wrapper = mount(component, { global })
  const fields = wrapper.findAll(field)
  for (const [at, value] of values.entries()) await fields[at]!.setValue(value)
  await wrapper.trigger('submit')
  await flushPromises()
  return notice.value?.text
}

// Each row passes the checks before it and fails at the next one. The last differs only in the
// case of one letter.
test.each([
  [['', 'new', 'new'], '请输入验证码'],
  [['123456', '', ''], '请输入新密码'],
  [['123456', 'new', 'New'], '两次输入的密码不一致，请重新输入'],
])('no password is changed by %j', async (values, said) => {
  expect(await submit(Word, 'input', ...values)).toBe(said)
  expect(ModifyPassword).not.toHaveBeenCalled()
})

test('a wrong SMS code leaves the password and the login', async () => {
  vi.mocked(ModifyPassword).mockRejectedValue('验证码错误')
  expect(await submit(Word, 'input', '111111', 'new', 'new')).toBe('验证码错误')
  // The code is checked by `ModifyPassword`, so its refusal must come before `word` is called and
  // before the login is lost.
  expect([vi.mocked(word).mock.calls, vi.mocked(loseLogin).mock.calls]).toEqual([[], []])
})

test('a new password ends the login', async () => {
  expect(await submit(Word, 'input', '123456', 'new', 'new')).toBe('修改成功！')
  expect(word).toHaveBeenCalledWith({ mobile: '15400000001', loginPwd: 'new' })
  expect(loseLogin).toHaveBeenCalledTimes(1)
})

test('an account is deleted by the id of its owner, which is fetched when it is missing', async () => {
  who.value = undefined
  // Rejects a single time: the first submit uses it up and must stop before anything is deleted.
  vi.mocked(refreshUser).mockRejectedValueOnce('网络太慢')
  expect(await submit(CancelAccount, 'textarea', '不用了')).toBe('网络太慢')
  expect(appUserHistory).not.toHaveBeenCalled()

  // This refresh fills in the user as a side effect and returns nothing, so the form has to read
  // the id from `userinfo` afterwards.
  vi.mocked(refreshUser).mockImplementation(async () => void (who.value = { id: '1002' }))
  expect(await submit(CancelAccount, 'textarea', '不用了')).toBe('已注销')
  expect(appUserHistory).toHaveBeenCalledWith({ id: '1002', deleteReason: '不用了' })
  expect(endLogin).toHaveBeenCalledTimes(1)
})

test('a refused deletion says why and leaves the login', async () => {
  vi.mocked(appUserHistory).mockRejectedValue('还有未结清的工资')
  expect(await submit(CancelAccount, 'textarea', '不用了')).toBe('还有未结清的工资')
  expect(endLogin).not.toHaveBeenCalled()
})

test.each([
  ['privacy policy', privacy],
  ['user agreement', agreement],
])('the %s names its operator everywhere', (_text, source) => {
  const text = nameOperator(source, { VITE_OPERATOR_NAME: '某某公司' })
  expect(text).toContain('某某公司')
  // Only the name is given here, so the other details must leave neither a placeholder nor the
  // word "undefined" in the text.
  expect(text).not.toMatch(/\{\{|undefined/)
})

test('a company hears which details of the legal texts are still invented', () => {
  const missing = inventedDetails({ VITE_OPERATOR_NAME: '某某公司', VITE_CALL_NUMBER: '' })
  expect(missing).toContain('VITE_CALL_NUMBER')
  expect(missing).not.toContain('VITE_OPERATOR_NAME')
})

test('the end of a login names what it takes along, and tells apart what may have arrived', () => {
  const told = tellUnsent([
    { state: 'typed', words: '消息', data: ['你好', '在吗'] },
    { state: 'unknown', words: '新增', seenIn: '随手拍', data: { content: '钢筋到场了' } },
    { state: 'typed', words: '消息', data: ['收到'] },
  ])
  // Messages are counted by their data over both entries, 2 + 1 = 3. A single record gets no
  // number, but the place where it is seen.
  expect(told).toBe('没有发出去，会丢失：3条消息\n没有收到答复，可能已经成功：新增（随手拍）')
  expect(tellUnsent([])).toBe('')
})
