import { answers, refuse } from '../answers.ts'
import { storageOf } from '../site/logins.ts'
import { personByMobile } from '../site/people.ts'

/** What the site offers to tests and to its own page, beside the app's calls. */
export default answers({
  'POST /sample/login': ({ body }) => storageOf(personByMobile(body.mobile) ?? refuse('没有这个示例账号')),
})
