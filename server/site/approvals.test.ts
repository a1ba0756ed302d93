/*
 * Checks how approvals move through their steps, with the same worker as the applicant throughout.
 * The tests file into one shared register that is not emptied between them, so each looks only at
 * the approvals it filed itself.
 */
import { expect, test } from 'vitest'
import { kindOf } from './approvalForms.ts'
import { auditInfoOf, awaited, decide, fileApproval, stepsOf, type Choice } from './approvals.ts'
import { conversations } from './messagingDialogs.ts'
import { personOf } from './people.ts'

const [manager, keeper, worker] = ['1001', '1002', '1003'].map((id) => personOf(id)!) as [never, never, never]
const filed = (kind: string, values = {}, choice: Choice = {}) =>
  fileApproval({ applicant: worker, kind: kindOf(kind), values }, choice)
const names = (approval: ReturnType<typeof filed>) => awaited(approval).map(({ id }) => id)
const pass = (approval: ReturnType<typeof filed>) => decide(approval, awaited(approval)[0]!, { status: 1 })

test('each kind of flow asks those who have to decide, until it is done', () => {
  // Type 2 asks both at once and needs both: one decision of two leaves the status at 3.
  const purchase = filed('6')
  expect(names(purchase)).toEqual(['1001', '1006'])
  pass(purchase)
  expect([purchase.status, names(purchase)]).toEqual([3, ['1006']])
  pass(purchase)
  expect(purchase.status).toBe(1)

  // Type 3 asks three people, and the first to pass it ends the step for all.
  const payment = filed('5')
  expect(names(payment)).toHaveLength(3)
  pass(payment)
  expect([payment.status, names(payment)]).toEqual([1, []])

  // 5 days are above 3, so a second step with 1007 follows the manager's.
  const leave = filed('2', { days: '5' })
  pass(leave)
  expect([leave.status, names(leave)]).toEqual([3, ['1007']])

  const overtime = filed('4')
  // The step for next is added before the new status is worked out, so this gives 3 and not 1.
  decide(overtime, manager, { status: 1, next: keeper })
  expect([overtime.status, names(overtime)]).toEqual([3, ['1002']])
  expect(auditInfoOf(overtime, keeper)).toMatchObject({ isCheck: 1, examineType: 2 })
})

test('a seal wants somebody to be chosen, out of those who keep one', () => {
  // Only 1002, 1006 and 1007 are offered to this applicant, so naming 1003 leaves nobody to
  // decide.
  expect(() => filed('7', {}, { 701: { users: ['1003'], copies: [] } })).toThrow('请完善审批信息')
  expect(names(filed('7', {}, { 701: { users: ['1002'], copies: [] } }))).toEqual(['1002'])
})

test('what was refused keeps its number and its log when it is filed again', () => {
  const refused = filed('1')
  decide(refused, manager, { status: 2, remarks: '写清楚' })
  expect([refused.status, stepsOf(refused)[0]?.examineStatus]).toEqual([2, 2])
  const again = fileApproval({ applicant: worker, kind: refused.kind }, {}, { earlier: refused })
  expect([again.id, again.recordId, again.status]).toEqual([refused.id, refused.recordId, 0])
  expect(again.log.map(({ status }) => status)).toEqual([6, 2, 6])
  expect(names(again)).toEqual(['1001'])
  // Both filings share one recordId, so both reminders are found. The old one has to stay at 2,
  // even though filing again calls updateReminders with 0 before the new one is sent.
  const reminders = [...conversations.values()].flatMap(({ said }) => said.map(({ msg }) => msg))
  const about = reminders.filter(({ recordId }) => recordId === again.recordId)
  expect(about.map(({ examineStatus }) => examineStatus)).toEqual([2, 0])
})
