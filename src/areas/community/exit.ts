/*
 * Builds a submit action that asks first, in a dialog titled with the people's names, and then
 * sends them all in one request. Declining ends it before anything is sent; `done` runs after the
 * request and is waited for.
 */
import { useSubmit } from '@/composables/submit'
import { namesOf } from '@/functions/values'
import { modal, whileLoading } from '@/platform/feedback'
import { OutsiteBatch, type CommunityMember } from '@/utils/api/members'

/**
 * Missing and empty ids drop out: `a`, `undefined`, `b` give `a,b`. Positions in two such lists
 * therefore need not match.
 */
const joined = (ids: readonly (string | undefined)[]) => ids.filter(Boolean).join(',')

/** Takes people off the site, once that was confirmed. */
export const useExit = (projectId: string, done: () => unknown) =>
  useSubmit(
    async (people: readonly CommunityMember[]) => {
      const { confirmed } = await modal({
        title: namesOf(people.map(({ personnelName }) => personnelName)),
        content: '您确认对Ta进行退场操作吗?',
        danger: true,
      })
      if (!confirmed) return
      const idCardNos = joined(people.map((one) => one.idCardNo))
      const communityUserIds = joined(people.map((one) => one.communityUserId))
      await whileLoading(OutsiteBatch({ projectId, idCardNos, communityUserIds }))
      await done()
    },
    { seenIn: '退场' },
  )
