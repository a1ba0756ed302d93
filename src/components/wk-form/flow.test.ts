/*
 * Checks the plain functions about steps first, then `useFlow` inside a mounted component. `host`
 * gives it values to change and an `ask` that answers in place of the office. Time is faked, so
 * the pause of 500 ms after typing passes only when a test advances it. What is kept of the
 * applicant's choice outlives a component, which the last test uses and the others have to be kept
 * clear of.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { NoReply } from '@/platform/network'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import type { ExamineFlowStep } from '@/utils/api/approvals'
import { isOpen, ownChoice, placed, useFlow, wholeChoice } from './flow'

/**
 * Decided by the flow unless a test says otherwise; only `examineType` 4 leaves the naming to the
 * applicant.
 */
const step = (flowId: string, more: Partial<ExamineFlowStep> = {}): ExamineFlowStep => ({
  flowId,
  name: flowId,
  examineType: 1,
  type: 1,
  userList: [{ userId: 7 }],
  ...more,
})
const own = step('own', { examineType: 4, chooseType: 2 })
const person = (userId: string) => ({ userId, realname: userId, img: '' })

test('somebody decides about a step once, and can be exchanged for themselves', () => {
  const people = [person('1'), person('2')]
  // Person 2 already has place 1, so they cannot take place 0 as well. With -1 nobody is replaced,
  // so anybody who is in the list is refused.
  expect(placed(people, person('2'), 0)).toBeUndefined()
  expect(placed(people, person('2'), -1)).toBeUndefined()
  expect(placed(people, person('1'), 0)).toEqual(people)
  expect(placed(people, person('3'), 0)).toEqual([person('3'), person('2')])
})

test.each([
  ['one to choose', { chooseType: 1 }, true],
  ['several to choose', { chooseType: 2 }, true],
  ['nobody to choose', {}, false],
  ['named by the flow', { examineType: 1, chooseType: 1 }, false],
])('a step asks for people only where they can be named: %s', (_about, more, open) => {
  expect(isOpen(step('a', { examineType: 4, ...more }), {})).toBe(open)
  expect(isOpen(step('a', { examineType: 4, ...more }), { a: { users: [person('1')] } })).toBe(false)
})

test('the office hears of every step, a record only tells whom its applicant chose', () => {
  const steps = [step('given', { ccUserList: [{ userId: 8 }] }), own]
  const named = { given: { copies: [person('9')] }, own: { users: [person('1')] } }
  // Ids keep the type they came with, so 8 and '9' stand side by side.
  expect(wholeChoice(steps, named)).toEqual([
    { flowId: 'given', userList: [7], ccUserList: [8, '9'] },
    { flowId: 'own', userList: ['1'], ccUserList: [] },
  ])
  expect(ownChoice(steps, named)).toEqual([{ flowId: 'own', userList: ['1'] }])
})

/**
 * `useFlow` needs the setup of a component for its watchers and its template ref. Nothing is
 * rendered, so a refusal has no card to scroll to and just throws its reason.
 */
function host(ask: (values: string) => Promise<{ examineFlowList: ExamineFlowStep[] }>, begin = '') {
  const values = ref(begin)
  let flow!: ReturnType<typeof useFlow<string>>
  const setup = () => {
    flow = useFlow({ values: () => values.value, ask })
    return () => null
  }
  mount({ setup }, { global: inPage().global })
  return { values, ...flow }
}
/**
 * Moves no time, but lets the promises of the first request finish.
 */
const settle = () => vi.advanceTimersByTimeAsync(0)
beforeEach(() => {
  localStorage.clear()
  storage.set('tocken', 'ann')
  vi.useFakeTimers()
})

test('typing asks once, half a second after it ends, and takes back whom the applicant named', async () => {
  const ask = vi.fn(async () => ({ examineFlowList: [own] }))
  const { values, named } = host(ask)
  await settle()
  named.value = { own: { users: [person('1')] } }
  // The changes come 300 ms apart, so each one clears the timer of the one before. When the last
  // timer fires, the value is '' again, equal to what was asked for, and no request follows.
  for (const typed of ['1', '12', '']) {
    values.value = typed
    await nextTick()
    await vi.advanceTimersByTimeAsync(300)
  }
  await vi.advanceTimersByTimeAsync(500)
  // What stands is what was asked for.
  expect(ask).toHaveBeenCalledTimes(1)
  expect(named.value.own?.users).toHaveLength(1)

  values.value = '3'
  await vi.advanceTimersByTimeAsync(500)
  expect(ask.mock.calls).toEqual([[''], ['3']])
  // The steps are the same as before, but the names were given for the value '', and this flow
  // belongs to '3'.
  expect(named.value).toEqual({})
})

test('saving waits for the flow of the values that are saved', async () => {
  const { values, settled } = host(async (value) => ({ examineFlowList: [step(`for ${value}`)] }))
  await settle()
  values.value = 'now'
  // No time is advanced here: `settled` drops the waiting timer and asks at once, because the flow
  // at hand was asked for with ''.
  expect(await settled()).toEqual({ steps: [step('for now')], values: 'now' })
})

test('a flow that nobody knows is not one without approvers', async () => {
  const ask = vi.fn(async () => ({ examineFlowList: [own] }))
  // One failure is for the request on mounting, the other for the retry within the first
  // `settled`. The second `settled` makes the third request, which succeeds.
  ask.mockRejectedValueOnce(new NoReply('unreachable')).mockRejectedValueOnce(new NoReply('unreachable'))
  const { flow, named, settled } = host(ask)
  await settle()
  expect(flow.failure).toBeTruthy()
  await expect(settled()).rejects.toContain('审批流程加载失败')
  // The next try finds the flow, which wants somebody to be named.
  await expect(settled()).rejects.toBe('请完善审批信息')
  named.value = { own: { users: [person('1')] } }
  expect((await settled()).steps).toEqual([own])
})

test('whom the applicant named is still there after the phone has closed the app, for the same flow only', async () => {
  const ask = async () => ({ examineFlowList: [own] })
  const named = { own: { users: [person('1')], copies: [person('2')] } }
  const before = host(ask, 'two days')
  await settle()
  before.named.value = named
  await nextTick()

  const again = host(ask, 'two days')
  await settle()
  expect(again.named.value).toEqual(named)
  // The kept names carry the values 'two days', so they are emptied once the flow for 'five days'
  // arrives.
  const other = host(ask, 'five days')
  await settle()
  expect(other.named.value).toEqual({})
})
