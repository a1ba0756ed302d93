/*
 * Checks which page a tapped post opens, with which parameters, and what happens when it is gone
 * or tapped repeatedly. Role, authorship and verification come from mocks, and `push` is replaced
 * so that its calls can be compared whole. By default the user is verified and not the author.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { isVerified } from '@/components/frame/NoticeCard/verified'
import { notice } from '@/platform/feedback/notice'
import { push } from '@/platform/pages'
import { communityUserType } from '@/utils/api/community'
import { isCreatePostUser, PageInfo } from '@/utils/api/posts'
import { openPost } from './openPost'

vi.mock('@/utils/api/community')
vi.mock('@/utils/api/posts')
vi.mock('@/components/frame/NoticeCard/verified')
vi.mock('@/platform/pages', async (load) => ({ ...(await load<object>()), push: vi.fn() }))

const reply = <T>(data: T) => ({ code: 200, msg: '', data })
beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(isVerified).mockReturnValue(true)
  vi.mocked(isCreatePostUser).mockResolvedValue(reply(0))
})

/**
 * `UserType` is true for those who may do all and false for an author. `IsSolid` is text here, but
 * a boolean for the reading page.
 */
const authority = (UserType: boolean) => [
  '/pages/circle/project/authority',
  { id: '9', IsSolid: 'true', UserType },
]
const invitation = (IsSolid: boolean) => ['/pages/circle/project/invitation', { id: '9', IsSolid }]

test.each([
  ['the owner may do all', { role: 0 }, authority(true)],
  ['so may an administrator', { role: 1 }, authority(true)],
  ['a member reads', { role: 2 }, invitation(true)],
  ['an author may delete', { role: 2, author: 1 }, authority(false)],
  ['an author who has left may still', { author: 1 }, authority(false)],
  ['whoever is no member reads', {}, invitation(true)],
  ['visitors read', { role: 0, verified: false }, invitation(false)],
] as const)('%s', async (_who, { role, author, verified = true }: Record<string, unknown>, opened) => {
  vi.mocked(isVerified).mockReturnValue(verified as boolean)
  vi.mocked(isCreatePostUser).mockResolvedValue(reply(Number(author ?? 0)))
  // The refusal has to be a string: `roleIn` takes only that for "no member" and throws anything
  // else on.
  if (role === undefined) vi.mocked(communityUserType).mockRejectedValue('您不是该圈子的成员')
  else vi.mocked(communityUserType).mockResolvedValue(reply(role as 0 | 1 | 2))
  await openPost('9', '3001')
  expect(vi.mocked(push).mock.calls).toEqual([opened])
})

test('a post that is gone opens nothing and says so', async () => {
  vi.mocked(PageInfo).mockRejectedValue('帖子已被删除')
  // Without a community the post itself is looked up first, and that is the call that fails.
  await openPost('9')
  expect(push).not.toHaveBeenCalled()
  expect(notice.value?.text).toBe('帖子已被删除')
})

test('of several taps the last post opens, and it is looked for once', async () => {
  vi.mocked(communityUserType).mockResolvedValue(reply(2))
  // The tap on 8 is overtaken by 9, and the second tap on 9 returns at once because that post is
  // already being opened. That leaves two lookups, for 8 and 9, and one page.
  await Promise.all([openPost('8', '3001'), openPost('9', '3001'), openPost('9', '3001')])
  expect(vi.mocked(push).mock.calls).toEqual([invitation(true)])
  expect(isCreatePostUser).toHaveBeenCalledTimes(2)
})
