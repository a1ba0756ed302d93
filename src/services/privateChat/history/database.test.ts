/*
 * Drives `BD` with a fake `Worker` that notes the ids it is asked and answers only when told, so
 * the tests choose the moment of each reply, failure and page event. The module's state lives on
 * from test to test, which is why the page is left and shown again before each.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { BD, full, taken } from './database'
import type { Ask } from './worker'

class HistoryWorker {
  static all: HistoryWorker[] = []
  asked: number[] = []
  onmessage?: (event: { data: object }) => void
  terminate = vi.fn()
  constructor() {
    HistoryWorker.all.push(this)
  }
  postMessage = ({ id }: Ask) => void this.asked.push(id)
  tell = (data: object) => this.onmessage?.({ data })
  answer = (id: number) => this.tell({ id, rows: [] })
}
vi.stubGlobal('Worker', HistoryWorker)

// The page has just come back, and whoever asks first finds a worker that nobody has asked yet.
beforeEach(() => {
  // Closes the last test's worker. The list is emptied before `pageshow` opens the next one, so
  // that one stands at index 0.
  dispatchEvent(new Event('pagehide'))
  HistoryWorker.all = []
  dispatchEvent(new Event('pageshow'))
})

test('a page that is left lets go of the history, and asks again what had no answer when it comes back; another window is named while it holds it', async () => {
  const answers = [1, 2, 3].map(() => BD.run())
  const [before] = HistoryWorker.all
  // Ids count on through all tests, so the expected ones are reckoned from the first seen here.
  const first = before!.asked[0]!
  before!.answer(first)
  dispatchEvent(new Event('pagehide'))
  expect(before!.terminate).toHaveBeenCalled()
  // Asked while the page is away, this opens no worker; it waits and goes out after the two that
  // are still unanswered.
  answers.push(BD.run())
  expect(HistoryWorker.all).toHaveLength(1)
  dispatchEvent(new Event('pageshow'))
  const again = HistoryWorker.all[1]!
  expect(again.asked).toEqual([first + 1, first + 2, first + 3])
  for (const id of again.asked) again.answer(id)
  await Promise.all(answers)

  again.tell({ taken: true })
  expect(taken.value).toBe(true)
  again.tell({ keeping: 'file' })
  expect(taken.value).toBe(false)
})

test('a history that cannot be written opens anew by itself, once for each call, and says when there is no room', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
  const failure = 'SQLite3Error: SQLITE_IOERR: sqlite3 result code 10: disk I/O error'
  const latest = () => HistoryWorker.all.at(-1)!
  const [first, second] = [BD.run(), BD.run()]
  const before = latest()
  const [one, two] = before.asked.slice(-2) as [number, number]
  before.tell({ id: one, failure })
  expect(before.terminate).toHaveBeenCalled()
  expect(latest().asked).toEqual([one, two])
  // `one` has had its second try, so this failure rejects it, while `two` is answered by the same
  // new worker.
  latest().tell({ id: one, failure })
  latest().answer(two)
  await expect(first).rejects.toThrow('聊天记录出错了')
  expect(await second).toEqual([])

  // For lack of room that would not help.
  const third = BD.run()
  const now = latest()
  now.tell({ full: true })
  now.tell({ id: now.asked.at(-1), failure, full: true })
  await expect(third).rejects.toThrow('手机空间不足')
  // Closing a worker resets `full`, so it is still true only because nothing was opened anew.
  expect([full.value, latest() === now]).toEqual([true, true])
})
