/*
 * Feeds pages of stored messages, newest first, to the functions that sort them, join them to what
 * is shown and mark unanswered questions.
 */
import { expect, test } from 'vitest'
import { answered, answerIn, olderIn } from './records'

const said = (id: string, type = 'user', content = id) => ({ id, type, content })

test('history stands in its order, each message once, however long the ids are', () => {
  const first = olderIn([said('10000000000000000011'), said('10000000000000000002'), said('999')], [])
  const older = olderIn([said('999'), said('98'), said('97', 'system'), said('96', 'user', '')], first)
  // Ids of twenty digits exceed what a number holds exactly, and as plain text '999' would come
  // after them. The repeated 999 stands once; the system message and the empty one are left out.
  expect([...older, ...first].map(({ id }) => id)).toEqual([
    '98',
    '999',
    '10000000000000000002',
    '10000000000000000011',
  ])
})

test('history that comes after a question of this visit ends before it', () => {
  // A question of this visit has no id, so it is found by its text: the stored 4 matches, and it
  // goes along with the later 5.
  const asked = { key: 'new 1', isOwn: true, content: '进度', createTime: '' }
  const page = [said('5', 'assistant'), said('4', 'user', '进度'), said('3', 'assistant'), said('2')]
  expect(olderIn(page, [asked]).map(({ id }) => id)).toEqual(['2', '3'])
})

test('below a question without an answer stands why', () => {
  const rows = olderIn([said('1'), said('2', 'assistant'), said('3'), said('4')], [])
  const texts = (next?: (typeof rows)[0]) => answered(rows, next).map(({ content }) => content)
  expect(texts()).toEqual(['1', '2', '3', '没有收到答复', '4', '没有收到答复'])
  // With an answer following the page, the last question is no longer alone and gets no notice.
  expect(texts(rows[1]).at(-1)).toBe('4')
})

test('an answer may bring a chart along', () => {
  const chartData = { categories: ['周一'], series: [{ name: '人数', data: [3] }] }
  const rich = { answerResult: '见下图', chartType: 'bar', chartData }
  expect(answerIn(JSON.stringify(rich))).toEqual({ content: '见下图', chart: { kind: 'bar', ...chartData } })
  // A record without `answerResult` is taken for plain text and shown as it came.
  expect(answerIn('{"a":1}').content).toBe('{"a":1}')
})
