import { beforeEach, expect, test, vi } from 'vitest'
import { loat } from './areas'
import { EnterpriseInfo } from './companies'
import { quickMarkInfo } from './joinCodes'
import { deteleModel, getConfigData, updateModel } from './models'
import { QueryExamineInfo, QueryField } from './officeApprovals'
import { planList } from './plans'
import { projectDetail, projectList } from './projects'
import { realNameState } from './account'
import { reqTaskInfo } from './workbench'

const fetched = vi.fn()
let code: number
beforeEach(() => {
  code = 200
  fetched.mockReset()
  vi.stubGlobal('fetch', async (url: string, { method, body }: RequestInit) => {
    fetched(`${method} ${url.replace(location.origin, '')}`, body)
    return new Response(JSON.stringify({ code, msg: '', data: null }))
  })
})

test.each([
  [() => projectDetail('a&b=1'), 'POST /app-api/project-apply/detail?projectId=a%26b%3D1', undefined],
  [() => quickMarkInfo('a/b?c'), 'GET /app-api/project-company/quickMarkInfo/a%2Fb%3Fc', undefined],
  [
    () => projectList({ page: 2, size: 20 }),
    'POST /app-api/project-apply/app_project_list?page=2&size=20',
    undefined,
  ],
  [() => loat('120.1,30.2', 'k'), 'GET /app-api/appDict/restapi_amap?location=120.1%2C30.2&key=k', undefined],
  [() => EnterpriseInfo('q1'), 'POST /app-api/company/info/q1', '"q1"'],
  [() => QueryExamineInfo({ examineId: '7' }), 'POST /oa-api/oaExamine/queryOaExamineInfo/7', undefined],
  [() => QueryField({ id: '7' }), 'POST /oa-api/oaExamineField/queryField/7', '{"id":"7"}'],
  [() => getConfigData('m1'), 'GET /erp-api/visualdev/OnlineDev/m1/Config?type=', undefined],
  [
    () => updateModel('m1', { id: 'r1', data: '{}' }),
    'PUT /erp-api/v3/visualdev/OnlineDev/m1/r1',
    '{"id":"r1","data":"{}"}',
  ],
  [
    () => deteleModel({ flowId: 'm1', ids: ['t1'] }, 'm1'),
    'POST /erp-api/visualdev/OnlineDev/batchDelete/m1',
    '{"flowId":"m1","ids":["t1"]}',
  ],
  [() => reqTaskInfo(), 'POST /api/plan/task/status/accounting', '{}'],
  [
    () => planList({ projectId: '1', current: 1, size: 999, startTime: 'a', endTime: 'b' }),
    'POST /api/plan/app/plan/list',
    '{"projectId":"1","current":1,"size":999,"startTime":"a","endTime":"b"}',
  ],
])('%s', async (call, sent, body) => {
  await call()
  expect(fetched).toHaveBeenCalledExactlyOnceWith(sent, body)
})

test('whoever asks for the real name learns its state, whatever the code', async () => {
  code = 999
  expect(await realNameState()).toMatchObject({ code: 999 })
})
