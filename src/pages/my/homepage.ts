import { openNotice } from '@/components/frame/NoticeCard/open'
import { push } from '@/platform/pages'
import type { UserInfo } from '@/session'

/** Opens the user's page in the community, which only those have who have proved who they are. */
export function Personal(user?: Pick<UserInfo, 'id' | 'realNameState'> | null) {
  if (user?.realNameState !== 'Y') void openNotice()
  else push('/pages/circle/PersonalHomepage/index', { id: user.id, isSolid: 'true' })
}
