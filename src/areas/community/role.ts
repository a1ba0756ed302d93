import { communityUserType, type CommunityRole } from '@/utils/api/community'

/** The user's role in a community; none for whoever is no member, which the server tells by a refusal. */
export async function roleIn(communityId: string): Promise<CommunityRole | undefined> {
  try {
    return Number((await communityUserType(communityId)).data) as CommunityRole
  } catch (failure) {
    // Without a reply, nobody knows.
    if (typeof failure !== 'string') throw failure
  }
}
