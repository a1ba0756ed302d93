// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { freshSite } from '../testSite.ts'

/**
 * Set anew before each test, so that a member removed or a setting changed in one test does not
 * reach the next.
 */
let call: Awaited<ReturnType<typeof freshSite>>['call']
beforeEach(async () => void ({ call } = await freshSite()))

/**
 * The manager starts as owner of the community in project 2001; the worker is an ordinary member
 * of it.
 */
const [manager, worker] = [1001, 1003]
const project = { projectId: '2001' }
/**
 * Read as the worker, who stays a member throughout, so the list still works after the manager has
 * gone. The page size keeps it from being cut short.
 */
const members = async (): Promise<{ id: string; phone: string; userId: string }[]> =>
  (await call(worker, '/app-api/community-user/personnel', { ...project, pageSize: 100 })).data.data

// Each row gives just what its route needs besides the project id, which is merged in below.
test.each([
  ['/app-api/community/needApplyOn', { id: '3001', needApply: '1' }],
  ['/app-api/community/privacy', { communityId: '3001', showType: '0' }],
  ['/app-api/community/change', { userId: '1006' }],
  ['/app-api/community-user/outsite-batch', { communityUserIds: '4001' }],
  ['/app-api/community-user/addAdmin', { personnelId: '4013' }],
  ['/app-api/community-user/deleteAdmin', { projectUserId: '4005' }],
  ['/app-api/community-user-apply/checkCommunityUserApply', { id: '60005', checkStatus: '1' }],
  ['/app-api/post/postt', { id: '9020', top: '1' }],
  ['/api/v3/project/project-company-dept/save', { companyId: '5001', departmentName: '测试' }],
])('an ordinary member is refused what administrators do: %s', async (path, body) => {
  expect(await call(worker, path, { ...project, ...body })).toMatchObject({
    code: 500,
    msg: expect.stringMatching(/没有权限|只有/),
  })
})

test('no phone number leaves the site once the community hides them', async () => {
  // This makes sure that there are numbers to hide; without it the last check could pass on data
  // that never had any.
  expect((await members()).some(({ phone }) => phone)).toBe(true)
  await call(manager, '/app-api/community/privacy', { communityId: '3001', showType: '0' })
  expect((await members()).filter(({ phone }) => phone)).toEqual([])
})

test('a community is handed on, and its former owner can then be taken off the site', async () => {
  // The route wants the id of the membership, not of the person, so it is looked up first.
  const out = async (as: number) => {
    const boss = (await members()).find(({ userId }) => userId === String(manager))
    return call(as, '/app-api/community-user/outsite-batch', { ...project, communityUserIds: boss?.id })
  }
  // The owner is refused even when asking for himself; after the handover the new owner can remove
  // him.
  expect((await out(manager)).code).toBe(500)
  await call(manager, '/app-api/community/change', { ...project, userId: '1006' })
  expect((await out(1006)).code).toBe(200)
  expect((await members()).some(({ userId }) => userId === String(manager))).toBe(false)
  // Nor do strangers learn who the others are.
  const asked = await call(manager, '/app-api/community-user/personnel', project)
  expect(asked.msg).toBe('您不是该项目的成员')
})
