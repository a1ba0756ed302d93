import { beforeEach, expect, test, vi } from 'vitest'
import { saveDialogMsg } from '../actions'
import { reactTo } from '../api/messages'
import { getDialogMsgs } from '../messages/pages'
import { receive } from '../socket/frames'
import { messages, tasks } from '../state'
import { saveTask } from '../tasks/cache'
import { taskEdit } from '../tasks/changes'
import { held, planServer, Refused } from '../testServer'

const vote = (votes: string) => ({ id: 11, dialogId: 1, userId: 8, type: 'vote', msg: { text: votes } })
const tell = (type: string, what: object) => receive(JSON.stringify({ type, ...what }), () => {})
const frame = (data: object) => tell('dialog', { mode: 'update', data })

/** Ann votes; while her answer is on its way, a frame tells of another state of the vote. */
async function race(answered: string, told: string, now: unknown) {
  const { answer, release } = held(vote(answered))
  const calls = planServer({ 'dialog/msg/emoji': () => answer, 'dialog/msg/one': () => now })
  saveDialogMsg(vote('') as never)
  const sent = reactTo({ msgId: 11, symbol: '' }).then(({ data }) => saveDialogMsg(data))
  frame(vote(told))
  release()
  await sent
  return [messages.get(11)?.msg, calls.filter(([name]) => name === 'dialog/msg/one').length]
}

beforeEach(() => void planServer())

test.each([
  ['says something else: the server is asked again', 'Ann', 'Bob', vote('Ann, Bob'), 'Ann, Bob', 1],
  ['says something else, and the server nothing: it counts', 'Ann', 'Bob', new Refused(500), 'Ann', 1],
  ['says the same', 'Ann', 'Ann', undefined, 'Ann', 0],
])('an answer that is older than the last frame %s', async (_what, answered, told, now, text, asked) => {
  expect(await race(answered, told, now)).toEqual([{ text }, asked])
})

test('a slow page of messages takes no new words away', async () => {
  const { answer, release } = held({ list: [vote('old')] })
  const calls = planServer({ 'dialog/msg/list': () => answer, 'dialog/msg/one': () => vote('new') })
  saveDialogMsg(vote('old') as never)
  const page = getDialogMsgs({ dialogId: 1 })
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  frame(vote('new'))
  release()
  await page
  expect(messages.get(11)?.msg).toEqual({ text: 'new' })
})

test('an edit that is answered late undoes neither a colleague’s nor one’s own later one', async () => {
  const { answer, release } = held({ id: 1, name: 'first', remark: '' })
  const answers = [answer, { id: 1, name: 'first', remark: 'second' }]
  planServer({
    'plan/task/edit': () => answers.shift(),
    'plan/task/one': () => ({ id: 1, name: 'first', remark: 'second', priorityLevel: 3 }),
  })
  saveTask({ id: 1, name: '', remark: '' })
  const first = taskEdit({ taskId: 1, name: 'first' })
  await taskEdit({ taskId: 1, remark: 'second' })
  tell('planTask', { action: 'update', data: { id: 1, priorityLevel: 3 } })
  release()
  await first
  expect(tasks.get(1)).toMatchObject({ name: 'first', remark: 'second', priorityLevel: 3 })
})
