import { openNotice } from './open'
import { reasonOf, toast, whileLoading } from '@/platform/feedback'
import { $checkLogin, userinfo } from '@/session'
import { realNameState } from '@/utils/api/account'
import { stillHere } from '@/utils/app'

/** Whoever is signed in has proved who they are, as far as the phone knows. */
export const isVerified = () => $checkLogin() && userinfo.value?.realNameState === 'Y'

/** Does what only those may who have proved who they are, and shows the others the way there. */
export async function whenVerified(act: () => unknown) {
  if (!$checkLogin()) return openNotice({ login: true })
  const here = stillHere()
  try {
    if (!isVerified() && (await whileLoading(realNameState())).code !== 200) return openNotice()
  } catch (failure) {
    return toast(reasonOf(failure))
  }
  if (here()) await act()
}
