import { isVerified } from '@/components/frame/NoticeCard/verified'
import { reasonOf, toast } from '@/platform/feedback'
import { push } from '@/platform/pages'
import { isCreatePostUser, PageInfo } from '@/utils/api/posts'
import { stillHere } from '@/utils/app'
import { roleIn } from './role'

/** What somebody may do with a post: all, delete it as its author, or only read it. */
async function menuFor(id: string, communityId: string): Promise<'all' | 'own' | undefined> {
  const role = await roleIn(communityId)
  if (role === 0 || role === 1) return 'all'
  return Number((await isCreatePostUser(id)).data) === 1 ? 'own' : undefined
}

let latest = 0

/**
 * Opens a post from wherever it is shown: the one tapped last. Administrators of its community and its author get a
 * menu with it. Lists that don't know the community leave it out.
 */
export async function openPost(id: string, communityId?: string) {
  const own = ++latest
  const here = stillHere()
  try {
    const place = communityId ?? (await PageInfo(id)).data?.communityId ?? ''
    const menu = isVerified() ? await menuFor(id, place) : undefined
    if (own !== latest || !here()) return
    if (menu) push('/pages/circle/project/authority', { id, IsSolid: 'true', UserType: menu === 'all' })
    else push('/pages/circle/project/invitation', { id, IsSolid: isVerified() })
  } catch (failure) {
    if (own === latest) toast(reasonOf(failure))
  }
}
