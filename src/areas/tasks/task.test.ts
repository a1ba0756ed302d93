/*
 * Checks the plain functions behind tasks: steps, members, descriptions, dates, periods,
 * resources, links and amounts. None needs a store or a component; each test passes values in and
 * compares what is returned.
 */
import { describe, expect, test } from 'vitest'
import type { RelationMenuItem } from '@/utils/api/plans'
import { delayed } from './delay'
import { linkTo, titleFields } from './links'
import { loopText } from './loop'
import { amountOf, daysOf, sentResources, totalsOf } from './resources/resources'
import { asNumber, assistantsOf, isOverdue, ownersOf, plainText, stepOf } from './task'

/**
 * A fixed noon keeps the overdue cases independent of the day they run. Without a zone it is read
 * as local time.
 */
const now = new Date('2026-03-01T12:00:00').getTime()

// The server joins status and name with a bar; later they stand in two fields. Both forms must
// read alike, and a task without a step gives empty texts.
test('a step is read before and after the store has split it', () => {
  expect(stepOf({ flowItemName: 'end|已完成' })).toEqual({ status: 'end', name: '已完成' })
  expect(stepOf({ flowItemName: '已完成', flowItemStatus: 'end' })).toEqual({ status: 'end', name: '已完成' })
  expect(stepOf({})).toEqual({ status: '', name: '' })
})

// The first end lies one second before `now`. A cancelled task is not late however old its end,
// and the server's own `overdue` counts even without an end.
test.each([
  ['past its end', { endTime: '2026-03-01 11:59:59', flowItemName: 'progress|进行中' }, true],
  ['past its end, but cancelled', { endTime: '2026-02-01 12:00:00', flowItemName: 'end|已取消' }, false],
  ['late by the word of the server', { overdue: true, flowItemName: 'test|待验收' }, true],
  ['without an end', { flowItemName: 'start|待处理' }, false],
])('a task is overdue: %s', (_case, task, expected) => {
  expect(isOverdue(task, now)).toBe(expected)
})

test('the owner is who has the role, wherever they stand among the members', () => {
  const task = {
    taskUser: [
      { userId: 3, owner: 0 },
      { userId: 1, owner: 1 },
    ],
  }
  expect([ownersOf(task), assistantsOf(task), ownersOf({})]).toEqual([[1], [3], []])
})

test('the words of a description lose their marks, but nothing that only looks like one', () => {
  expect(plainText('<p>厚度&nbsp;&lt; 5</p>\n<p>见 <b>图 3</b></p>')).toBe('厚度 < 5 见 图 3')
  expect(plainText('间距 < 200 且 > 100')).toBe('间距 < 200 且 > 100')
  // Entities are decoded once only: `&amp;lt;` becomes `&lt;` and must not go on to become `<`.
  expect(plainText('&amp;lt;')).toBe('&lt;')
})

// The number is rounded down before it is added, so 1.9 hours count as 1. A negative number goes
// back, here across midnight.
test.each([
  ['a day over the end of a month', '2024-01-31 18:00:00', 1, 'day', '2024-02-01 18:00'],
  ['hours back', '2024-01-31 01:30:00', -2, 'hour', '2024-01-30 23:30'],
  ['whole units only', '2024-01-31 18:00:00', 1.9, 'hour', '2024-01-31 19:00'],
] as const)('an end is put off: %s', (_case, end, number, unit, expected) => {
  expect(delayed(end, number, unit)).toBe(expected)
})

test('a period is told in words, a number in days', () => {
  expect(['never', '3', 7, '', null, 'unknown'].map(loopText)).toEqual(['从不', '每3天', '每7天', '', '', ''])
})

describe('resources', () => {
  // Numbers come as numbers or as typed text, and either factor can be missing.
  const rows = [
    { unitPrice: 0.1, number: '3' },
    { unitPrice: '0.2', number: 2.5 },
    { unitPrice: null, number: '4' },
    { unitPrice: 5, number: null },
  ]

  test('are summed up in decimals, as far as they have numbers', () => {
    // In binary 0.1 * 3 is slightly more than 0.3; rounding to six decimals removes that. A
    // missing factor gives `undefined` rather than 0.
    expect(rows.map(amountOf)).toEqual([0.3, 0.5, undefined, undefined])
    // The quantity 4 counts although its row has no price: 3 + 2.5 + 4 is 9.5. Only the two
    // complete rows add to the amount: 0.3 + 0.5.
    expect(totalsOf(rows)).toEqual({ number: 9.5, amount: 0.8 })
    expect(totalsOf([])).toEqual({ number: 0, amount: 0 })
  })

  test('are sent with numbers, and with what they cost by the quantity typed last', () => {
    const resource = {
      ...{ resourceId: 'M1', resourceType: 'M', name: '', category: '', unit: '', specifications: '' },
      ...{ unitPrice: '2.5', number: '3.', startTime: '', endTime: '', aumount: 1 },
    }
    // "3." is a number half typed and counts as 3. The old cost of 1 gives way to 2.5 * 3.
    expect(sentResources([resource])).toMatchObject([{ unitPrice: 2.5, number: 3, aumount: 7.5 }])
  })

  test('tell their days by month and day', () => {
    expect(daysOf({ startTime: '2025-03-01 09:00:00', endTime: '2025-03-05' })).toBe('03.01 - 03.05')
    // Neither a dash nor `null` matches the date pattern, so both drop out and no separator is
    // left behind.
    expect(daysOf({ startTime: '-', endTime: null })).toBe('')
  })
})

describe('a link of a task', () => {
  const function_ = (id: string, relatedFunctionsType: string, component = ''): RelationMenuItem => ({
    id,
    title: id,
    svgImg: '',
    relatedFunctionsType,
    component,
  })
  // Two approvals, but `titles` has fields only for the first. A link to 付款 therefore takes its
  // title fields from 请假.
  const all = [function_('请假', 'oa'), function_('付款', 'oa'), function_('台账', 'erp', '/list?modelId=m1')]
  const titles = [
    { menuId: '请假', columnList: ['examineName', 'createUser.realname', 'missing'] },
    { menuId: '台账', columnList: ['number'] },
  ]

  test('to an approval opens it by its id and is known by its record', () => {
    const row = { examineName: '付款', examineId: 8, examineRecordId: 'R8', createUser: { realname: '林' } }
    const link = linkTo(row, all[1]!, titleFields(all[1]!, all, titles))
    expect(link).toMatchObject({ type: 'oa', menuId: 'R8', mainId: '8', recordId: '8', formId: '' })
    // `createUser.realname` is read through the nested object, and the field "missing" drops out
    // without leaving a separator.
    expect(link).toMatchObject({ recordTitle: '付款 - 林', examineRecordType: '0' })
  })

  test('to a record of a form names the form; without values the function is its title', () => {
    // The title field here is `number`, which the row lacks, so the title falls back to that of
    // the function. The form id comes from `modelId` in the function's address.
    const link = linkTo({ id: 'a1', f_id: 'f1', flowId: 'w1' }, all[2]!, titleFields(all[2]!, all, titles))
    expect(link).toMatchObject({ type: 'erp', menuId: 'a1', formId: 'm1', recordId: 'f1', flowId: 'w1' })
    expect(link.recordTitle).toBe('台账')
  })
})

// Text that can't be read as an amount is sent as it was typed, so "12,5" is not turned into 125
// and an empty text doesn't become 0.
test.each([
  ['1,234.50', 1234.5],
  ['-5', -5],
  ['12,5', '12,5'],
  ['约两万', '约两万'],
  ['', ''],
])('an amount that reads "%s" is sent as %s', (text, amount) => expect(asNumber(text)).toBe(amount))
