import { beginLargePlan, beginPlans } from './messagingPlanSamples.ts'
import { beginReminders } from './messagingReminders.ts'
import { beginConversations } from './messagingSamples.ts'
import { membersOf } from './memberships.ts'
import { projects } from './projects.ts'

/* The site opens with conversations and plans in progress. Whoever answers for them imports this first. */

const [first, second] = projects
const idsIn = (projectId: string) => membersOf(projectId).map(({ personId }) => Number(personId))
if (first) {
  beginConversations(first.id)
  beginPlans(first.id, idsIn(first.id))
}
beginReminders()
if (second) beginLargePlan(second.id, idsIn(second.id))
