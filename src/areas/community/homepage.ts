import { openNotice } from '@/components/frame/NoticeCard/open'
import { isVerified } from '@/components/frame/NoticeCard/verified'
import { toast } from '@/platform/feedback'
import { push } from '@/platform/pages'
import { $checkLogin } from '@/session'

/** Opens somebody's page in the community. People whom an administrator has entered may have no account. */
export function openHomepage(userId: string | null | undefined) {
  if (!userId) return toast('该用户尚未注册')
  if (!$checkLogin()) return void openNotice({ login: true })
  push('/pages/circle/PersonalHomepage/index', { id: userId, isSolid: isVerified() })
}
