import { isVerified } from '@/components/frame/NoticeCard/verified'
import { reasonOf, toast, whileLoading } from '@/platform/feedback'
import { push } from '@/platform/pages'
import { isCreatePostUser, PageInfo } from '@/utils/api/posts'
import { stillHere } from '@/utils/app'
import { roleIn } from './role'

/** What somebody may do with a post: all, delete it as its author, or only read it. */
async function menuFor(id: string, communityId: string): Promise<'all' | 'own' | undefined> {
  const [role, { data: isOwn }] = await Promise.all([roleIn(communityId), isCreatePostUser(id)])
  if (role === 0 || role === 1) return 'all'
  return Number(isOwn) === 1 ? 'own' : undefined
}

let latest: { id: string; here: () => boolean } | undefined

/**
 * Opens a post from wherever it is shown: the one tapped last. Administrators of its community and its author get a
 * menu with it. Lists that don't know the community leave it out.
 */
export async function openPost(id: string, communityId?: string) {
  // Another tap on it doesn't begin anew.
  if (latest?.id === id && latest.here()) return
  const own = { id, here: stillHere() }
  latest = own
  const find = async () => {
    const place = communityId ?? (await PageInfo(id)).data?.communityId ?? ''
    return isVerified() ? menuFor(id, place) : undefined
  }
  try {
    const menu = await whileLoading(find())
    if (own !== latest || !own.here()) return
    if (menu) push('/pages/circle/project/authority', { id, IsSolid: 'true', UserType: menu === 'all' })
    else push('/pages/circle/project/invitation', { id, IsSolid: isVerified() })
  } catch (failure) {
    if (own === latest) toast(reasonOf(failure))
  } finally {
    if (own === latest) latest = undefined
  }
}
