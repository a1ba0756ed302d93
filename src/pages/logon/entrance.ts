import type { Login } from '@/common/common'
import { globalData } from '@/globalData'
import { reasonOf } from '@/platform/feedback'
import { NoReply } from '@/platform/network'
import { onShow, relaunch, usePage } from '@/platform/pages'
import { restTaps } from '@/platform/taps'
import { startLogin } from '@/session'
import type { ApiResult } from '@/utils/request'

/** The token of an accepted login. A refusal speaks in the server's words, else in these; a lost reply is no refusal. */
export async function acceptedToken(answer: Promise<ApiResult<Login>>, refusal: string): Promise<string> {
  const { data, msg } = await answer.catch((failure) => {
    throw failure instanceof NoReply ? failure : reasonOf(failure, refusal)
  })
  if (!data?.token) throw msg || refusal
  return data.token
}

export const agreeFirst = '请先勾选同意《用户协议》与《隐私政策》'

/** Closes the tabs too: they may still show what somebody else saw. */
const toWorkbench = () => relaunch(globalData.url)

/**
 * Starts the login and opens the page that follows, after some milliseconds and once. While another page lies on
 * top (somebody reads the agreement), it waits until the login page shows again.
 */
export function useEntrance() {
  const page = usePage()
  let follow: (() => unknown) | undefined

  function open() {
    if (!page.visible) return
    const now = follow
    follow = undefined
    now?.()
  }
  onShow(open)

  return (token: string, next: () => unknown = toWorkbench, after = 0) => {
    void startLogin(token)
    // The form has done its work, and would be refused if it were sent again.
    restTaps(after)
    setTimeout(() => {
      follow = next
      open()
    }, after)
  }
}
