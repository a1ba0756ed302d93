import { Buffer } from 'node:buffer'
import { top, type Stop } from '../stop.ts'

/** The pages of a record get their parameters like this. */
const config = (params: object) => Buffer.from(JSON.stringify(params)).toString('base64')

export default [
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: '695177665614709061' },
    about: 'a form alone',
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'diary', btnType: 'btn_add' }) },
    about: 'a new record',
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'supplier', btnType: 'btn_add' }) },
    about: 'a pattern',
    steps: async (phone) => {
      await top(phone).getByLabel('名称').fill('青松建材')
      await top(phone).getByLabel('联系电话').fill('123')
      await top(phone).getByRole('button', { name: '确定' }).tap()
      await top(phone).getByText('请输入正确的手机号码').first().waitFor()
    },
  },
] satisfies Stop[]
