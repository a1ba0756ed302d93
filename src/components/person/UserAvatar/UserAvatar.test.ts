import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { userActive, type UserBasic } from '@/store/modules/plan'
import UserAvatar from './index.vue'
import { initialsOf } from './initials'

const plan = reactive({
  userId: 1,
  cacheUserBasic: [] as UserBasic[],
  // The avatar may get its id as text, as with '7' below, while the cache holds numbers.
  userById: (id: number | string): UserBasic | undefined =>
    plan.cacheUserBasic.find(({ userId }) => userId === Number(id)),
  userAvatar: {} as Record<string, unknown>,
  getUserBasic: vi.fn(),
})
// The topic is a real one, so that what a test emits reaches the mounted avatar. `plan` is read
// only when the store is used, by which time it exists.
vi.mock('@/store/modules/plan', async () => {
  const { topic } = await import('@/platform/events')
  return { usePlanStore: () => plan, userActive: topic('userActive') }
})
vi.mock('@/platform/pages', () => ({}))

beforeEach(() => {
  plan.cacheUserBasic = [{ userId: 7, nickname: '王建国' }]
})

test.each([
  ['王建国', '王'],
  ['Linda', 'Li'],
  ['A王', 'A王'],
  ['王', '王'],
  [undefined, ''],
  [null, ''],
])('%s is shown as "%s"', (nickname, initials) => expect(initialsOf(nickname)).toBe(initials))

test('an avatar that gets another person never shows the one before', async () => {
  const avatar = mount(UserAvatar, { props: { userid: '7', showName: true } })
  await nextTick()
  expect(avatar.text()).toContain('王建国')

  // 8 isn't in the cache: the old name has to go at once, before any answer, and the store is
  // asked.
  await avatar.setProps({ userid: 8 })
  expect(avatar.text()).toBe('')
  expect(plan.getUserBasic).toHaveBeenLastCalledWith({ userId: 8 })

  // News of 7 comes first, to show that the avatar now listens for 8 alone.
  userActive.emit({ type: 'cache', data: { userId: 7, nickname: '王建国' } })
  userActive.emit({ type: 'cache', data: { userId: 8, nickname: '李娜' } })
  await nextTick()
  expect(avatar.text()).toContain('李娜')
})

test('its spot follows the person, as do those who asked, and it is registered only while it is on screen', async () => {
  const userResult = vi.fn()
  const avatar = mount(UserAvatar, { props: { userid: 7, userResult } })
  await nextTick()
  expect(avatar.find('.online').exists()).toBe(false)
  // A 'line' message carries no name, yet the listener gets nickname and `online` together, so the
  // news is merged into what was known.
  userActive.emit({ type: 'line', data: { userId: 7, online: true } })
  await nextTick()
  expect(avatar.find('.online').exists()).toBe(true)
  expect(userResult).toHaveBeenLastCalledWith(expect.objectContaining({ nickname: '王建国', online: true }))

  // The entry in the store lasts as long as the avatar is mounted; one left behind would pile up
  // with each avatar shown.
  expect(Object.values(plan.userAvatar)).toHaveLength(1)
  avatar.unmount()
  expect(plan.userAvatar).toEqual({})
})
