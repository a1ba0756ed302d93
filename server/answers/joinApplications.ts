/*
 * Lets administrators of a project page through the applications to join it and decide on them.
 * The list turns stored applications into rows, looking up applicant and inviter by id, while a
 * decision is handed to `decide` after a chain of checks. Those checks rely on `refuse` ending the
 * call.
 */
import type { JoinApplication, reqApplication } from '@/utils/api/joinChecks'
import { answers, refuse, slice, textOf, type ReplyTo } from '../answers.ts'
import { decide, isLate, joinApplications, type JoinApplication as Asked } from '../site/joinApplications.ts'
import { administers } from '../site/memberships.ts'
import { ageOf, personOf } from '../site/people.ts'
import { timeText } from '../site/time.ts'

function rowOf(asked: Asked): JoinApplication {
  const person = personOf(asked.place.personId)
  return {
    id: asked.id,
    avater: person?.avater ?? '',
    name: person?.name ?? '',
    gender: person?.gender === '2' ? '女' : '男',
    age: person && ageOf(person),
    postName: asked.place.postName,
    companyName: asked.place.company.companyName,
    whetherExpire: isLate(asked),
    checkStatus: asked.checkStatus,
    inviteUserName: personOf(asked.inviterId)?.name ?? '',
    inviteTime: timeText(asked.at),
  }
}

export default answers({
  'POST /api/v3/project-app/community-user-apply/inviteCheckList': ({
    me,
    body,
  }): ReplyTo<typeof reqApplication> => {
    if (!administers(me, body.projectId)) refuse('没有权限')
    const asked = joinApplications.filter(({ place }) => place.projectId === textOf(body.projectId))
    // The total is counted before slicing, so it covers every page.
    return { records: slice(asked, body).map(rowOf), total: asked.length }
  },
  'POST /app-api/community-user-apply/checkCommunityUserApply': ({ me, body }) => {
    // The application is found first because the right is checked against its own project, not one
    // named by the caller.
    const asked = joinApplications.find(({ id }) => id === textOf(body.id)) ?? refuse('申请不存在')
    if (!administers(me, asked.place.projectId)) refuse('没有权限')
    if (asked.checkStatus !== '0') refuse('该申请已处理')
    if (isLate(asked)) refuse('该申请已过期')
    // Only the string '1' accepts; whatever else arrives is passed on as '2'.
    decide(asked, body.checkStatus === '1' ? '1' : '2')
  },
})
