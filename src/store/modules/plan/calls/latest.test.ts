import { beforeEach, expect, test, vi } from 'vitest'
import { saveDialogMsg } from '../actions'
import { reactTo } from '../api/messages'
import { getDialogOne } from '../dialogs/cache'
import { getFiles, saveFile } from '../files/cache'
import { getDialogMsgs } from '../messages/pages'
import { getColumns, getPlans } from '../plans/load'
import { receive } from '../socket/frames'
import { columns, dialogs, files, messages, plans, taskFiles, tasks } from '../state'
import { saveTask } from '../tasks/cache'
import { taskEdit } from '../tasks/changes'
import { taskFile } from '../tasks/details'
import { getTaskForPlan } from '../tasks/load'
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

test.each([
  ['says the same: nothing is asked', '进行中', []],
  ['has the old name of a step: the new one stays', '施工中', [['plan/task/one', { taskId: 1 }]]],
])('a list of tasks that is overtaken by a later one and %s', async (_what, name, asked) => {
  const listWith = (step: string) => ({
    records: [{ id: 1, flowItemId: 2, flowItemName: `progress|${step}` }],
  })
  const { answer, release } = held(listWith('进行中'))
  const answers = [answer, listWith(name)]
  const calls = planServer({
    'plan/task/list': () => answers.shift(),
    'plan/task/one': () => listWith(name).records[0],
  })
  const first = getTaskForPlan(1)
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  await getTaskForPlan(1)
  release()
  await first
  await vi.waitFor(() => expect(calls.slice(2)).toEqual(asked))
  expect(tasks.get(1)).toMatchObject({ flowItemStatus: 'progress', flowItemName: name })
})

const inPlan = { id: 1, planId: 4, columnId: 5 }
test.each([
  ['a task', getTaskForPlan, 'plan/task/list', { records: [inPlan] }, 'planTask', 1, tasks],
  ['a task with its plan', getTaskForPlan, 'plan/task/list', { records: [inPlan] }, 'plan', 4, tasks],
  ['a task with its column', getTaskForPlan, 'plan/task/list', { records: [inPlan] }, 'planColumn', 5, tasks],
  ['a plan', () => getPlans(), 'plan/list', { records: [{ id: 1 }] }, 'plan', 1, plans],
  ['a column', getColumns, 'plan/column/list', [{ id: 1, planId: 4 }], 'planColumn', 1, columns],
  ['a file', getFiles, 'file/list', [{ id: 1, pid: 4 }], 'file', 1, files],
  ['an attachment', taskFile, 'plan/task/files', [{ id: 1 }], 'filedelete', 1, taskFiles],
  ['a conversation', getDialogOne, 'dialog/one', { id: 1 }, 'groupDelete', 1, dialogs],
])(
  '%s that is deleted while it is on its way does not come back',
  async (...[, load, path, list, by, id, all]) => {
    const { answer, release } = held(list)
    const calls = planServer({ [path]: () => answer })
    const loaded = load(4)
    await vi.waitFor(() => expect(calls).toHaveLength(1))
    if (by === 'filedelete') tell('planTask', { action: by, data: { id } })
    else if (by === 'groupDelete') tell('dialog', { mode: by, data: { id } })
    else tell(by, { action: 'delete', data: { id } })
    release()
    await loaded
    expect(all.get(1)).toBeUndefined()
  },
)

test('a file that has moved comes with its new folder, though the old one is there first', async () => {
  const { answer, release } = held([{ id: 1, pid: 5 }])
  const calls = planServer({ 'file/list': ({ pid }) => (pid === 5 ? answer : []) })
  saveFile({ id: 1, pid: 4 })
  const loaded = getFiles(5)
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  await getFiles(4)
  expect(files.get(1)).toBeUndefined()
  release()
  await loaded
  expect(files.get(1)).toMatchObject({ pid: 5 })
})

test('a column that somebody adds while all are on their way stays', async () => {
  const { answer, release } = held([{ id: 1, planId: 4 }])
  const calls = planServer({ 'plan/column/list': () => answer })
  const loaded = getColumns(4)
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  tell('planColumn', { action: 'add', data: { id: 2, planId: 4 } })
  release()
  await loaded
  expect(columns.list.value.map(({ id }) => id)).toEqual([2, 1])
})

test.each([
  ['first', 1],
  ['next', 2],
])(
  'a plan that is archived while its %s list of tasks is on its way comes back with them',
  async (_which, turn) => {
    const tasksOf4 = { records: [inPlan] }
    const { answer, release } = held(turn === 1 ? tasksOf4 : {})
    const calls = planServer({
      'plan/task/list': ({ timerange }) =>
        calls.length === turn ? answer : String(timerange).startsWith('0,') ? tasksOf4 : {},
    })
    for (let at = 1; at < turn; at++) await getTaskForPlan(4)
    const loaded = getTaskForPlan(4)
    await vi.waitFor(() => expect(calls).toHaveLength(turn))
    tell('plan', { action: 'archived', data: { id: 4 } })
    release()
    await loaded
    tell('plan', { action: 'recovery', data: { id: 4 } })
    await getTaskForPlan(4)
    expect(tasks.get(1)).toMatchObject(inPlan)
  },
)
