/*
 * Shows the join applications whose checkStatus is '0' and settles the one whose button is
 * pressed. The row id comes back to act, which finds the application, passes it to decide with '1'
 * and names the applicant in its answer.
 */
import { refuse } from '../answers.ts'
import type { Control } from '../controls.ts'
import { decide, joinApplications } from '../site/joinApplications.ts'
import { personOf } from '../site/people.ts'
import { projectOf } from '../site/projects.ts'

export default [
  {
    title: '进场申请',
    about: '需要审核的企业，申请人在这里等待同意。',
    // Filtered afresh at each call, so an application drops out once its checkStatus has changed.
    rows: () =>
      joinApplications
        .filter(({ checkStatus }) => checkStatus === '0')
        .map(({ id, place }) => ({
          text: personOf(place.personId)?.name ?? '',
          about: `${projectOf(place.projectId)?.name}，${place.company.companyName}，${place.postName}`,
          button: '同意',
          row: id,
        })),
    act({ row }) {
      const application = joinApplications.find(({ id }) => id === row) ?? refuse('没有这条申请')
      decide(application, '1')
      return `${personOf(application.place.personId)?.name}已进场`
    },
  },
] satisfies Control[]
