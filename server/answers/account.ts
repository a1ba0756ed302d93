/*
 * Answers the calls that open, use and close an account, and plays the phone's operator for
 * sign-in with one tap. A captcha's proof may come along when an SMS code is asked for or somebody
 * signs in. An SMS code takes two calls: one confirms it for a mobile number, and a later one
 * takes that confirmation to register, sign in or change the password. One-tap sign-in goes
 * through a token that is handed out here and kept in memory until it is used.
 */
import type { userRecord as userinfo } from '@/utils/api/account'
import type { logon, Modi, phoneLogin } from '@/common/common'
import { randomUUID } from 'node:crypto'
import { answers, file, refuse, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { closeAccount, register } from '../site/accounts.ts'
import { newChallenge, solves, takeProof } from '../site/captcha.ts'
import { opinions } from '../site/opinions.ts'
import { personByMobile, signIn, signOut, userRecord } from '../site/people.ts'
import { confirmSmsCode, sendSmsCode, smsCodes, takeConfirmation } from '../site/smsCodes.ts'

const isPhone = (mobile: string) => /^1[0-9]{10}$/.test(mobile)

/** Some pages ask without a captcha; a proof that comes along has to be a good one. */
function checkProof({ body }: Ask, purpose: 'sms' | 'login') {
  // An empty or missing proof passes. One that is there must fit the purpose: a proof for `sms` is
  // asked for as such, and not as one for `login`.
  const proof = textOf(body.captchaVerification)
  if (proof && !takeProof(proof, purpose)) refuse('验证已失效，请重新验证')
}

/**
 * An unknown number and a wrong password get the same sentence, so the reply doesn't tell which
 * numbers are registered.
 */
function byPassword({ body }: Ask) {
  const person = personByMobile(textOf(body.mobile))
  return person && person.password === textOf(body.password) ? person : refuse('手机号或密码错误')
}

/**
 * Looks at no code itself: `verifyCode` must have confirmed the number before. An unknown number
 * is refused before its confirmation is touched.
 */
function byCode({ body }: Ask) {
  const mobile = textOf(body.mobile)
  const person = personByMobile(mobile) ?? refuse('该手机号尚未注册')
  return takeConfirmation(mobile) ? person : refuse('请先验证手机号')
}

/** The phones of the two addresses each have a number of their own. */
const simCard = ({ origin }: Ask) => (origin.includes('//two.') ? '15400000003' : '15400000001')

/**
 * The full mobile number behind each one-tap token. It lives in memory, so a restart of the site
 * voids the tokens.
 */
const operatorTokens = new Map<string, string>()

export default answers({
  'POST /api/system/captcha/get': () =>
    whole({ repCode: '0000', repMsg: null, success: true, repData: newChallenge() }),
  'POST /api/system/captcha/check': ({ body }) =>
    solves(textOf(body.token), textOf(body.pointJson))
      ? whole({ repCode: '0000', repMsg: null, success: true, repData: { result: true } })
      : whole({ repCode: '6111', repMsg: '验证失败', success: false, repData: null }),

  'POST /app-api/user/v3/sendCod': (ask) => {
    const mobile = textOf(ask.body.mobile)
    if (!isPhone(mobile)) refuse('手机号格式不正确')
    checkProof(ask, 'sms')
    sendSmsCode(mobile)
  },
  'POST /app-api/user/verifyCode': ({ body }) => {
    if (!confirmSmsCode(textOf(body.mobile), textOf(body.code))) refuse('验证码错误或已过期')
  },

  'POST /app-api/user/save': ({ body }): ReplyTo<typeof logon> => {
    const mobile = textOf(body.mobile)
    if (personByMobile(mobile)) refuse('该手机号已注册，请直接登录')
    if (!textOf(body.loginPwd)) refuse('请设置密码')
    // Comes last, so that a registered number or a missing password is refused while the
    // confirmation is still there for another try.
    if (!takeConfirmation(mobile)) refuse('请先验证手机号')
    return { token: signIn(register(mobile, textOf(body.loginPwd))) }
  },
  'POST /app-api/auth/login': (ask): ReplyTo<typeof Modi> => {
    checkProof(ask, 'login')
    // Any `type` other than `password` counts as sign-in by SMS code.
    return { token: signIn(ask.body.type === 'password' ? byPassword(ask) : byCode(ask)) }
  },
  'POST /app-api/auth/phoneLogin': ({ body }): ReplyTo<typeof phoneLogin> => {
    const mobile = operatorTokens.get(textOf(body.access_token))
    // The token goes before the sign-in is tried, so it serves one attempt, whether that succeeds
    // or not.
    operatorTokens.delete(textOf(body.access_token))
    return { token: signIn(personByMobile(mobile) ?? refuse('一键登录已失效，请重试')) }
  },
  'POST /app-api/auth/logout': ({ header }) => signOut(header('token')),

  'POST /app-api/auth/baseLogin': ({ me }) => ({ baseToken: signIn(me) }),
  'POST /app-api/auth/login_open_im': ({ me }) => ({ openIMToken: signIn(me) }),
  'POST /app-api/user/userinfo': ({ me }): ReplyTo<typeof userinfo> => userRecord(me),

  'POST /app-api/user/updatePassword': ({ me, body }) => {
    if (!textOf(body.loginPwd)) refuse('请设置密码')
    // Another person's number is refused first, and the confirmation is taken only for the number
    // of whoever is signed in.
    if (textOf(body.mobile) !== me.mobile || !takeConfirmation(me.mobile)) refuse('请先验证手机号')
    me.password = textOf(body.loginPwd)
  },
  'DELETE /app-api/appUserHistory': ({ me, body }) => {
    if (textOf(body.id) !== me.id) refuse('只能注销自己的账户')
    closeAccount(me)
  },

  /* The phone's operator, and the SMS of this phone: nothing of this exists outside the sample site. */
  'GET /sample/operator': (ask) => ({ number: simCard(ask).replace(/(...)....(....)/, '$1****$2') }),
  'POST /sample/operator': (ask) => {
    const access_token = randomUUID()
    // The token stands for the whole number, while the page that asks for it sees only
    // 154****0001.
    operatorTokens.set(access_token, simCard(ask))
    return { access_token, openid: randomUUID() }
  },
  'GET /sample/sms': () => smsCodes,
  'POST /sample/feedback': ({ body }) => {
    const text = textOf(body.text).trim()
    if (!text) refuse('请填写意见')
    // The newest opinion stands first.
    opinions.unshift({ text, contact: textOf(body.contact) })
    // The form stands in a frame without an origin. It may read only that this went well.
    return file('application/json', '{"code":200}', { 'access-control-allow-origin': '*' })
  },
})
