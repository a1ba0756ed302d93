/*
 * Lists the members of the caller's current project as contacts, narrowed by a name search. Phone
 * numbers pass through `phoneIn` with the project's id, so the community's settings can decide how
 * they appear.
 */
import { answers, textOf } from '../answers.ts'
import { phoneIn } from '../site/communitySettings.ts'
import { personOf } from '../site/people.ts'
import { currentMembership, membersOf } from '../site/memberships.ts'

export default answers({
  'POST /project-api/project-user/list': ({ me, body }) => {
    const list = membersOf(currentMembership(me)?.projectId).flatMap(
      ({ projectUserId, projectId, personId, department, company }) => {
        // A member whose person is not found, or whose name does not contain the search, becomes
        // an empty array, which `flatMap` drops. A blank search keeps everybody found.
        const person = personOf(personId)
        return person?.name.includes(textOf(body.userName).trim())
          ? {
              id: projectUserId,
              baseUserId: Number(personId),
              baseUserName: person.name,
              baseUserHeadImg: person.avater,
              baseUserPhoneNo: phoneIn(projectId, person.tel ?? person.mobile),
              deptName: department.departmentName,
              compantName: company.companyName,
            }
          : []
      },
    )
    return { list, count: list.length }
  },
})
