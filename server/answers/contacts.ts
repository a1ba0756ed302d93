import { answers, textOf } from '../answers.ts'
import { personOf } from '../site/people.ts'
import { currentMembership, firms, membersOf } from '../site/projects.ts'

export default answers({
  'POST /project-api/project-user/list': ({ me, body }) => {
    const list = membersOf(currentMembership(me)?.projectId).flatMap(
      ({ projectUserId, personId, team, firm }) => {
        const person = personOf(personId)
        return person?.name.includes(textOf(body.userName).trim())
          ? {
              id: projectUserId,
              baseUserId: Number(personId),
              baseUserName: person.name,
              baseUserHeadImg: person.avater,
              baseUserPhoneNo: person.mobile,
              deptName: team,
              compantName: firms[firm].name,
            }
          : []
      },
    )
    return { list, count: list.length }
  },
})
