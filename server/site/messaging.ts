import { beginPlans } from './messagingPlans.ts'
import { beginConversations } from './messagingSamples.ts'
import { membersOf } from './memberships.ts'
import { projects } from './projects.ts'

/* The site opens with conversations and plans in progress. Whoever answers for them imports this first. */

const [first] = projects
if (first) {
  beginConversations(first.id)
  beginPlans(
    first.id,
    membersOf(first.id).map(({ personId }) => Number(personId)),
  )
}
