/*
 * Tests what stands behind the list of conversations: the four quick filters, matching by words,
 * rows for marked messages, the merge of found rows with own ones, and the search. The first tests
 * call plain functions with small literals. The search tests run in an effect scope with fake
 * timers and a fake server, so delays and the order of answers are set by hand.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import type { DialogRecord, MessagePatch } from '@/store/modules/plan'
import type { DialogFilter } from '@/store/modules/plan/dialogs/rows'
import { mergeMessage } from '@/store/modules/plan/messages/merge'
import { state } from '@/store/modules/plan/state'
import { held, planServer, Refused } from '@/store/modules/plan/testServer'
import { readTabs, tabsWith } from './filters'
import { markedRows, matches, withFound, type DialogRow } from './rows'
import { useSearch } from './search'

/**
 * The patch is laid over a full text message, so a test names just the fields it cares about. The
 * tags and the entity in the text matter to the matching tests.
 */
const message = (id: number, more: Partial<MessagePatch> = {}) => {
  const msg = { text: '<p>塔吊 <b>早检</b> A&amp;B</p>' }
  return mergeMessage({ id, dialogId: 1, userId: 8, type: 'text', msg }, { id, ...more })
}

// With "mark", the set runs "", mark, plan, task, user, and the cut at four drops "user". A filter
// that is among the tabs already leaves their order alone.
test.each<[chosen: DialogFilter, before: DialogFilter[], tabs: DialogFilter[]]>([
  ['', [], ['', 'plan', 'task', 'user']],
  ['mark', ['', 'plan', 'task', 'user'], ['', 'mark', 'plan', 'task']],
  ['task', ['', 'mark', 'plan', 'task'], ['', 'mark', 'plan', 'task']],
  ['bot', ['', 'mark', 'plan', 'task'], ['', 'bot', 'mark', 'plan']],
])('choosing "%s" after %j leaves the tabs %j', (chosen, before, tabs) => {
  expect(tabsWith(chosen, readTabs(before))).toEqual(tabs)
})

// A text message is matched by its preview, so "a&b" meets the decoded entity in either case while
// the tag "<b>" isn't found. A name counts for files and meetings, not for a notice.
test.each<[words: string, dialog: Partial<DialogRecord>, found: boolean]>([
  ['LIN', { pinyin: 'linxiao' }, true],
  ['a&b', { lastMsg: message(5) }, true],
  ['<b>', { lastMsg: message(5) }, false],
  ['图纸', { lastMsg: message(5, { type: 'file', msg: { name: '结构图纸' } }) }, true],
  ['图纸', { lastMsg: message(5, { type: 'notice', msg: { name: '结构图纸' } }) }, false],
])('"%s" in %j: %s', (words, dialog, found) => {
  expect(matches({ id: 1, name: '林晓', ...dialog }, words)).toBe(found)
})

test('a marked message stands in the place of its conversation, if that is known', () => {
  // Message 6 drops out because a tag of "0" counts as not set, message 7 because conversation 2
  // is unknown.
  const messages = [message(5, { tag: 1 }), message(6, { tag: '0' }), message(7, { tag: 1, dialogId: 2 })]
  const rows = markedRows(messages, (id) =>
    id === 1 ? { id, name: '安全', lastMsg: message(9) } : undefined,
  )
  // The marked message replaces message 9 as the row's last one, and its id goes along so that a
  // tap can lead to it.
  expect(rows).toEqual([{ id: 1, name: '安全', lastMsg: messages[0], searchMsgId: 5 }])
})

const own: DialogRow = { id: 1, dialogUser: { userId: 8 }, lastMsg: message(5) }

test('what the server found comes after the own rows, and nothing stands twice', () => {
  // Person 8 and message 5 stand in the own row already. Message 3 comes twice with the same key
  // and is kept once. Conversation 2 has no last message to compare and so counts as new.
  const found: DialogRow[] = [
    { id: 'u:8', dialogUser: { userId: 8 } },
    { id: 'u:9', dialogUser: { userId: 9 } },
    { id: 1, lastMsg: message(5), searchMsgId: 5 },
    { id: 1, lastMsg: message(3), searchMsgId: 3 },
    { id: 1, lastMsg: message(3), searchMsgId: 3 },
    { id: 2, lastMsg: null },
  ]
  expect(
    withFound([own], found).map(({ id, searchMsgId, is_search }) => [id, searchMsgId, is_search]),
  ).toEqual([
    [1, undefined, undefined],
    ['u:9', undefined, true],
    [1, 3, true],
    [2, undefined, true],
  ])
})

describe('the search', () => {
  beforeEach(() => {
    setActivePinia(createPinia())
    vi.useFakeTimers()
  })
  // A first scope exists from the start, so the clean-up has something to stop. Stopping it ends
  // the watcher and clears a waiting timer before the real clock returns.
  let scope = effectScope()
  afterEach(() => {
    scope.stop()
    vi.useRealTimers()
  })

  function searching(answers: Record<string, unknown>) {
    // The answers are looked up at each call, so a test may change them between two requests.
    const calls = planServer({
      'dialog/search': ({ key }) => answers[String(key)],
      'dialog/search/tag': () => answers.tag,
    })
    const [words, filter] = [ref(''), ref<DialogFilter>('')]
    scope = effectScope()
    const search = scope.run(() => useSearch(words, filter, () => [own]))!
    // The default rest of 600 ms equals the delay of the search, so the request has just gone out
    // when this returns.
    const type = async (text: string, rest = 600) => {
      words.value = text
      await vi.advanceTimersByTimeAsync(rest)
      await vi.dynamicImportSettled()
    }
    const ids = () => search.rows.map(({ id }) => id)
    return { calls, search, filter, type, ids }
  }

  test('asks when the typing rests, and only the answer to the latest words counts', async () => {
    const slow = held([{ id: 2 }])
    const { calls, search, type, ids } = searching({ 塔吊: slow.answer, 塔吊司机: [{ id: 3 }] })
    // At 500 ms the timer hasn't fired yet, and the next words clear it. That is why "塔" is
    // missing among the calls.
    await type('塔', 500)
    await type('塔吊')
    expect([search.busy, ids()]).toEqual([true, []])
    await type('塔吊司机')
    // The answer to the earlier words arrives last and would bring conversation 2, but its request
    // is no longer the latest, so the rows stay.
    slow.release()
    await vi.advanceTimersByTimeAsync(0)
    expect(ids()).toEqual([1, 3])
    expect(calls.map(([, { key }]) => key)).toEqual(['塔吊', '塔吊司机'])
    await type('', 0)
    expect([search.busy, ids()]).toEqual([false, []])
  })

  test('of marked messages is forgotten with the filter and with the project', async () => {
    const { search, filter, type, ids } = searching({ tag: [{ id: 2 }] })
    filter.value = 'mark'
    // The words don't change here; the call just lets the watcher and its timer of 0 ms run.
    await type('', 0)
    expect(ids()).toEqual([1, 2])
    state.projectId = 'p2'
    // This lets the watcher empty the rows without moving the fake clock, so the new request
    // hasn't gone out when they are checked.
    await nextTick()
    expect(ids()).toEqual([])
    filter.value = 'plan'
    await type('', 0)
    expect([search.busy, ids()]).toEqual([false, []])
  })

  test('that fails says so and can be tried again', async () => {
    const answers: Record<string, unknown> = { 塔吊: new Refused(500, '忙') }
    const { search, type, ids } = searching(answers)
    await type('塔吊')
    expect([search.busy, search.failure]).toEqual([false, expect.objectContaining({ msg: '忙' })])
    answers.塔吊 = [{ id: 2 }]
    // Trying again calls the search directly, as neither words nor filter changed to set off the
    // watcher.
    search.run()
    await vi.advanceTimersByTimeAsync(0)
    expect([search.failure, ids()]).toEqual([undefined, [1, 2]])
  })
})
