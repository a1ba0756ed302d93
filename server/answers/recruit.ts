import type { City, workType } from '@/utils/api/recruit'
import { answers, textOf, type ReplyTo } from '../answers.ts'
import { cityTree, workTypes } from '../site/workTypes.ts'

export default answers({
  'GET /app-api/appJobWorkType': ({ query }): ReplyTo<typeof workType> =>
    workTypes.filter(({ name }) => name.includes(textOf(query.workName))),
  'GET /app-api/position/getCityList': (): ReplyTo<typeof City> => cityTree,
})
