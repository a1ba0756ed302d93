import { expect, test } from 'vitest'
import type { DialogMessage } from '@/store/modules/plan'
import { add, answer, arrive, drop, emptyOutbox, fail, leave, refuse, retry, type Outbox } from './outbox'

const said = (id: number, text = '收到', more: Partial<DialogMessage<'text'>> = {}): DialogMessage => ({
  id,
  dialogId: 1,
  userId: 7,
  type: 'text',
  msg: { text: `<p>${text}</p>` },
  ...more,
})

/** Sends texts after message 10, under the phone's own ids from 1001 on. */
const sending = (...texts: string[]) =>
  texts.reduce(
    (outbox, text, at) =>
      add(outbox, {
        message: said(1001 + at, text),
        parcel: { kind: 'text', text: `<p>${text}</p>`, textType: 'text' },
        after: 10,
      }),
    emptyOutbox,
  )

/** What the chat shows: the server's messages, then what is under way. */
const shown = (outbox: Outbox, own: readonly DialogMessage[]) =>
  [...own, ...outbox.waiting.map(({ message }) => message)].map(({ id }) => id)

type Step = (outbox: Outbox) => Outbox
const answered: Step = (outbox) => answer(outbox, 1001, 11)
const pushed: Step = (outbox) => arrive(outbox, [said(10), said(11)])
const lost: Step = (outbox) => fail(outbox, 1001, '没有答复')
const again: Step = (outbox) => retry(outbox, 1001)

test.each<[string, Step[]]>([
  ['the answer first, then the frame', [answered, pushed]],
  ['the frame first, then the answer', [pushed, answered, pushed]],
  ['the answer lost, the frame later', [lost, pushed]],
  ['the frame first, the answer lost', [pushed, lost]],
  ['the answer lost, and found when it is sent again', [lost, again, pushed, answered]],
])('a message stands once: %s', (_order, steps) => {
  const outbox = steps.reduce((box, step) => step(box), sending('收到'))
  expect(shown(outbox, [said(10), said(11)])).toEqual([10, 11])
})

test('two messages that say the same are two, in whatever order their answers come', () => {
  let outbox = sending('收到', '收到')
  // The server took the second one first.
  outbox = answer(outbox, 1002, 11)
  expect(shown(outbox, [said(10)])).toEqual([10, 1001, 1002])
  outbox = arrive(outbox, [said(10), said(11)])
  expect(shown(outbox, [said(10), said(11)])).toEqual([10, 11, 1001])
  outbox = arrive(outbox, [said(10), said(11), said(12)])
  expect(outbox).toEqual(emptyOutbox)
})

test('older words, other words and answers to something else are no sign of arrival', () => {
  const outbox = sending('收到')
  expect(arrive(outbox, [said(9), said(12, '好的'), said(13, '收到', { replyId: 5 })])).toBe(outbox)
})

test('an edit has arrived when its message has the new words, and not as long as it has the old ones', () => {
  const message = said(10, '早 上好')
  const parcel = { kind: 'text', text: '<p>早 上好</p>', textType: 'text', edits: '<p>早上好</p>' } as const
  const outbox = fail(add(emptyOutbox, { message, parcel, after: 12 }), 10, '没有答复')
  expect(arrive(outbox, [said(10, '早上好'), said(13, '早 上好')])).toBe(outbox)
  expect(arrive(outbox, [said(10, '早 上好 ')])).toEqual(emptyOutbox)
})

test('what has yet to be sent, or was refused, is in nothing that arrives', () => {
  const outbox = refuse(sending('收到'), 1001, '已禁言')
  expect(arrive(outbox, [said(11)])).toBe(outbox)
  const [first, second] = [11, 12].map((id) => [said(id)])
  const left = leave(outbox, 1001, 11)
  expect(arrive(left, first!)).toBe(left)
  expect(arrive(left, second!)).toEqual(emptyOutbox)
})

test('a message that was given up leaves the others', () => {
  expect(shown(drop(fail(sending('一', '二'), 1001, '禁言'), 1001), [])).toEqual([1002])
})
