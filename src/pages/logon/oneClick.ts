import { phoneLogin } from '@/common/common'
import { toast } from '@/platform/feedback'
import type { OperatorFailure, OperatorLogin } from '@/platform/device/operatorLogin'

/** What to say when the operator's screen closed without a result; nothing when the user closed it. */
export function oneClickFailure({ code, errMsg = '' }: Partial<OperatorFailure>): string {
  if (['30002', '30003', '30008'].includes(String(code)) || errMsg.includes('cancel')) return ''
  if (String(code) === '20202') return '请开启手机数据流量后重试'
  return errMsg.includes('网络') ? '网络异常，请稍后重试' : '一键登录失败，请使用验证码登录'
}

/** Signs in with the number of this phone, and gives the login's token; without one the user was told why. */
export async function oneClickLogin(operator: OperatorLogin): Promise<string | undefined> {
  try {
    await operator.preLogin()
  } catch {
    toast('当前网络暂不支持一键登录，请使用验证码登录')
    return
  }
  try {
    const { access_token, openid } = await operator.login({
      background: '/static/img/OneLogin.svg',
      icon: '/static/logo.svg',
      loginText: '本机号码一键登录',
      otherText: '其他登录方式',
    })
    if (!access_token || !openid) {
      toast('一键登录返回数据异常，请重试')
      return
    }
    return await phoneLogin({ access_token, openid }).then(
      ({ data }) => data.token,
      () => void toast('网络请求失败，请稍后重试'),
    )
  } catch (failure) {
    const reason = oneClickFailure(failure as Partial<OperatorFailure>)
    if (reason) toast(reason)
  } finally {
    operator.close()
  }
}
