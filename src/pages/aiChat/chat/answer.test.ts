/*
 * Follows a streamed answer from raw text to what the chat shows: the reader cuts lines into
 * events, `heard` folds each event into the message, and `typed` or `written` moves the waiting
 * text into its content.
 */
import { expect, test } from 'vitest'
import { eventReader, heard, typed, written, type AiStreamEvent, type Shown } from './answer'

test('each line of a reply is an event, however it is cut and whatever stands between', () => {
  const events: AiStreamEvent[] = []
  const read = eventReader((event) => events.push(event))
  read('data:{"event":"message","content":"塔')
  // Ends the event that the first piece broke off. The line `event: x` and `[DONE]` are no events
  // and are passed over.
  read('吊"}\ndata: {"event":"message","content":"正常"}\r\n\nevent: x\ndata:[DONE]\nda')
  // No line end follows, so this event is handed back as the rest and not reported.
  expect(read('ta:{"event":"message_end"}')).toBe('data:{"event":"message_end"}')
  expect(events.map(({ content }) => content)).toEqual(['塔吊', '正常'])
})

const empty: Shown = { key: 'a', type: 'REPLY', content: '', waiting: true }
const after = (events: AiStreamEvent[], start = empty) => events.reduce(heard, start)
const message = (content: string) => ({ event: 'message', content, messageId: 7 })

test('the typewriter writes Chinese characters one by one, and what stands between them at once', () => {
  let answer = after([message('塔吊abc，正常')])
  const steps: string[] = []
  while (answer.rest) {
    answer = typed(answer)
    steps.push(answer.content ?? '')
  }
  // The full-width comma is outside the range of Chinese characters, so 'abc，' is written in one
  // step.
  expect(steps).toEqual(['塔', '塔吊', '塔吊abc，', '塔吊abc，正', '塔吊abc，正常'])
})

test('each word about the work takes the place of the last, and the answer that of all', () => {
  const loading = (content: string) => ({ event: 'loading', content })
  const busy = after([loading('正在理解问题'), loading('正在查询')])
  expect(written(busy).content).toBe('正在查询')
  // One character of the loading text is already written. The first message must remove it, the
  // second is added to the first.
  const answer = after([message('共3台'), message('塔吊')], typed(busy))
  expect(written(answer)).toMatchObject({ content: '共3台塔吊', id: 7 })
  expect(written(after([{ event: 'error', content: '查询失败' }], answer))).toMatchObject({
    content: '查询失败',
    waiting: false,
  })
})

test('figures are shown with the end of the answer, not before', () => {
  const chart = [
    { event: 'sql_result', content: '[]' },
    { event: 'chart_json', content: '{}' },
  ]
  const half = after(chart)
  // Both figures wait in `held` until `message_end` spreads them into the message.
  expect(half.chartJson).toBeUndefined()
  expect(after([{ event: 'message_end' }], half)).toMatchObject({ chartJson: '{}', sqlResult: '[]' })
})
