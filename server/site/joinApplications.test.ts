// @vitest-environment node
import { expect, test } from 'vitest'
import { askToJoin, decide, joinApplications, waitsFor } from './joinApplications.ts'
import { membershipIn, membersOf } from './memberships.ts'
import { personOf, type Person } from './people.ts'
import { companiesIn, departmentsOf } from './projectCompanies.ts'

const newcomer = personOf(1005) as Person
/**
 * Takes the first company in the project whose review flag is as asked, with its first department.
 * It throws when there is none, so a change to the sample data shows up as such and not as a
 * puzzling failure further on.
 */
const placeWith = (reviewed: number) => {
  const [company] = companiesIn('2001').filter(({ needApply }) => needApply === reviewed)
  const [department] = departmentsOf(company?.id)
  if (!company || !department) throw new Error('the site has no such company')
  return { projectId: '2001', personId: newcomer.id, company, department, postName: '木工' }
}

// The new application is the first in the list, as asking puts it in front. It is accepted twice,
// like a double tap, and the count may still rise by only one.
test('who joins a company that reviews waits for a yes, and gets one place', () => {
  const before = membersOf('2001').length
  expect(askToJoin(placeWith(1))).toBeUndefined()
  expect([waitsFor('2001', newcomer.id), membersOf('2001').length]).toEqual([true, before])
  const [application] = joinApplications
  if (application) for (const _tap of [1, 2]) decide(application, '1')
  expect([waitsFor('2001', newcomer.id), membersOf('2001').length]).toEqual([false, before + 1])
})

// The company is picked from project 2001 but joined in 2003, so the last check makes sure that
// the first project's list stays as it was.
test('elsewhere everybody joins at once, also in a project that the company is new to', () => {
  const before = companiesIn('2001')
  expect(askToJoin({ ...placeWith(0), projectId: '2003' })).toBe(membershipIn('2003', newcomer))
  expect(companiesIn('2003')).toContain(membershipIn('2003', newcomer)?.company)
  expect(companiesIn('2001')).toEqual(before)
})
