// @vitest-environment node
import sqlite3InitModule from '@sqlite.org/sqlite-wasm'
import { expect, test } from 'vitest'
import * as history from './index'
import { carryOut, type Statement } from './sqlite'

const sqlite = await sqlite3InitModule()

/**
 * Each phone has a database of its own in memory. `run` gives the rows of the last statement only,
 * and `chat` creates no table, so the conversation must have been ensured before.
 */
function phone() {
  const database = new sqlite.oo1.DB(':memory:')
  const run = (...statements: Statement[]) => carryOut(database, statements).at(-1) ?? []
  return {
    run,
    list: (own: string) => history.asConversations(run(...history.conversations(own))),
    chat: (own: string, peer: string) =>
      history.asMessages(run(history.after(own, peer, 0))).map(({ content }) => content),
  }
}

const message = (id: string, content: string, msgType: '1' | '2' = '1'): history.NewMessage => ({
  ...{ id, content, msgType, type: 'TEXT', sendtype: '', name: '', portrait: '', time: 1_700_000_000_000 },
})
const lin = { id: '12', name: '林晓' }

test('a message that comes twice stands and counts once', () => {
  const { run, list, chat } = phone()
  run(...history.ensure('1', lin))
  const sender = { ...lin, avater: 'lin.jpg' }
  // The second `m1` is ignored by the insert, `changes()` is then 0 and the count stays: 0, 1, 1,
  // 2.
  for (const id of ['m1', 'm1', 'm2']) run(...history.received('1', sender, message(id, `第${id}条`)))
  expect(chat('1', '12')).toEqual(['第m1条', '第m2条'])
  expect(list('1')).toMatchObject([{ user_id: '12', message: '2', count: '第m2条', portrait: 'lin.jpg' }])
})

test('somebody is called what their last message says, also when their chat was taken out of the list', () => {
  const { run, list } = phone()
  // The list's row comes before the one from the messages, so the list wins as long as it has the
  // person.
  const peer = () =>
    history
      .peer('1', '12')
      .map((one) => run(one))
      .slice(-2)
      .flat()
      .map((row) => history.asPeer('12', row))[0]
  expect(peer()).toBeUndefined()
  run(...history.ensure('1', { id: '12', name: '会计王姐' }))
  const written = { ...message('m1', '在吗'), name: '林晓', portrait: 'lin.jpg' }
  run(...history.received('1', lin, written))
  // A name of `undefined` renames nobody, so what `m1` said stands.
  run(...history.received('1', lin, { ...message('m2', '在吗'), name: 'undefined', portrait: 'undefined' }))
  expect(list('1')).toMatchObject([{ user_name: '林晓', portrait: 'lin.jpg' }])
  expect(peer()).toEqual({ id: '12', name: '林晓', avater: 'lin.jpg' })
  // Now only the messages can tell the name; `m2` is skipped for its `undefined`, and `m1`
  // answers.
  run(history.removeConversation('1', list('1')[0]!.id))
  expect(peer()).toEqual({ id: '12', name: '林晓', avater: 'lin.jpg' })
})

test('the news are of those who have said something', () => {
  const { run, list } = phone()
  run(...history.ensure('1', { id: '23', name: '甲' }))
  expect(history.newsIn(list('1'))).toEqual({ unread: 0 })
  run(...history.received('1', lin, message('m1', '在吗')))
  // Opened later than the message came, but without a `msgType`, so it can't become the latest.
  run(...history.ensure('1', { id: '24', name: '乙' }))
  expect(history.newsIn(list('1'))).toEqual({ unread: 1, latest: { name: '林晓', isOwn: false } })
  // The unread count is set to 0 first; a written message adds 0 to it.
  run(history.setUnread('1', '12', '0'), ...history.written('1', lin, message('m2', '在', '2')))
  expect(history.newsIn(list('1'))).toEqual({ unread: 0, latest: { name: '林晓', isOwn: true } })
})

test("nobody reads another account's messages, and no id gets out of its place", () => {
  const { run, list, chat } = phone()
  // Without the mark between the ids, 1 with 23 and 12 with 3 would share the table `a123`.
  run(...history.received('1', { id: '23', name: '甲' }, message('m1', '给1')))
  run(...history.ensure('12', { id: '3', name: '乙' }))
  expect(chat('12', '3')).toEqual([])
  // Quotes are doubled in table names and the other values are bound, so this id remains a mere
  // name.
  const sly = `3" (id); DROP TABLE "list1"; --`
  run(...history.received('1', { id: sly, name: sly }, message('m2', sly)))
  expect(chat('1', sly)).toEqual([sly])
  expect(list('1')).toHaveLength(2)
})

test('of an account that was deleted nothing stays, and of the others everything', () => {
  const { run, list, chat } = phone()
  // Both other accounts begin with 1, yet `a12:` and `a1":` differ from the prefix `a1:` that
  // picks the tables.
  for (const own of ['1', '12', `1"`])
    run(...history.received(own, { id: `3"`, name: '甲' }, message('m1', `给${own}`)))
  run(...history.drop(run(history.tablesOf('1'))))
  // `list` creates its table again before the names are read, hence the one empty `list1`.
  expect([list('1'), run(history.tablesOf('1'))]).toEqual([[], [{ name: 'list1' }]])
  expect([chat('12', `3"`), chat(`1"`, `3"`)]).toEqual([['给12'], [`给1"`]])
})

test('a sent message stands as failed until the service has it, and moves to the end when it is sent again', () => {
  const { run } = phone()
  const states = () => run(history.after('1', '12', 0)).map(({ id, sendtype }) => `${id} ${sendtype}`)
  const draft = (id: string) => ({ ...message(id, '好的', '2'), sendtype: 'error' })
  run(...history.written('1', lin, draft('a')))
  run(...history.received('1', lin, message('b', '在吗')))
  expect(states()).toEqual(['a error', 'b '])
  // The old row is deleted and inserted anew, so `a` moves from place 1 to 3, behind `b` at 2.
  run(...history.written('1', lin, draft('a')))
  run(history.delivered('1', '12', 'a', { content: '好的', time: 1 }))
  expect(states()).toEqual(['b ', 'a undefined'])
})
