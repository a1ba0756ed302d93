// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import type { WebSocket } from 'ws'
import type { Ask } from '../answers.ts'
import type { Frame } from '../planSocket.ts'
import { freshSite } from '../testSite.ts'

/**
 * Replaced before each test, so messages, files and tasks start out the same every time.
 */
let site: Awaited<ReturnType<typeof freshSite>>
beforeEach(async () => void (site = await freshSite()))

/** A phone in somebody's hand: it calls the plan server and hears its socket. */
function phone(id: number) {
  const heard: Frame[] = []
  const socket = { send: (text: string) => heard.push(JSON.parse(text)), on: () => {} }
  // The socket is connected when the phone is made, so a test has to create its phones before the
  // calls whose frames it wants to see.
  site.planSocket(socket as unknown as WebSocket, { guest: site.personOf(id), origin: '' } as unknown as Ask)
  return {
    // A frame may carry the word in either field, so one name finds both sorts.
    heard: (mode: string) => heard.filter((frame) => frame.mode === mode || frame.action === mode),
    call: (path: string, body?: object) => site.call(id, `/api/${path}`, body),
  }
}

/**
 * The tests rely on the group being the first dialog in the list of whoever asks.
 */
const group = async (one: ReturnType<typeof phone>) => {
  const { data } = await one.call('dialog/list', { timerange: '0,0' })
  return data.records[0]
}

test('what one person says reaches the others with counts of their own, until they have read it', async () => {
  const [ann, bob] = [phone(1001), phone(1006)]
  const { id: dialogId, unread } = await group(ann)
  // The sender's own copy counts as read at once, while the copy pushed to Ann has no read time
  // yet: the same message is shaped for each receiver.
  const { data: said } = await bob.call('dialog/msg/sendtext', { dialogId, text: '<p>收到</p>' })
  expect(said).toMatchObject({ userId: 1006, percentage: 0 })
  expect(said.readTime).toBeTruthy()
  expect(ann.heard('add')).toMatchObject([{ data: { id: said.id, readTime: null } }])

  // The count is compared with the one taken before the message, so the test does not depend on
  // how many were unread at the start.
  const before = await group(ann)
  expect([before.unread, before.lastMsg.id]).toEqual([unread + 1, said.id])
  // Reading starts from the first unread message, whose id the dialog gives as `unreadOne`; once
  // nothing is left, that id is 0. The sender then hears that the percentage has risen from 0 to
  // 11.
  const { data: read } = await ann.call('dialog/msg/read', { id: [{ id: before.unreadOne, dialogId }] })
  expect(read).toMatchObject([{ id: dialogId, unread: 0, unreadOne: 0 }])
  expect(read[0].userMs).toBeGreaterThan(before.userMs)
  expect(bob.heard('readed')).toMatchObject([{ data: { id: said.id, percentage: 11 } }])

  // After the withdrawal the dialog must fall back to another message as its last one.
  await bob.call('dialog/msg/withdraw', { msgId: said.id })
  expect(ann.heard('delete')).toMatchObject([{ data: { id: said.id, dialogId } }])
  expect((await group(ann)).lastMsg.id).not.toBe(said.id)
})

test('a shared folder can be read and not changed, and none goes into itself', async () => {
  const [owner, reader] = [phone(1007), phone(1003)]
  const { data } = await reader.call('file/list', { pid: 0 })
  const shared = data.find(({ name }: { name: string }) => name === '三号楼图纸')
  expect(shared).toMatchObject({ share: 1, permission: 0, userId: 1007 })
  // With the id of an existing file this call would change it; with id 0, as below, it creates a
  // new one. The reader sees the folder but has permission 0, so the change is refused.
  expect(await reader.call('file/add', { id: shared.id, name: '图' })).toMatchObject({
    msg: '您只能查看这个文件',
  })
  const { data: inner } = await owner.call('file/add', {
    id: 0,
    pid: shared.id,
    name: '结构',
    type: 'folder',
  })
  // The target lies inside the folder being moved, so the move would make the folder its own
  // descendant.
  const move = await owner.call('file/move', { ids: [shared.id], pid: inner.id })
  expect(move).toMatchObject({ msg: '不能移动到自身或其子文件夹内' })
})

test('a sync brings what has changed since its stamp, and nobody reads what is not theirs', async () => {
  const [ann, eve] = [phone(1001), phone(1005)]
  // The stamps are in seconds. One that lies a minute ahead makes sure that nothing can have
  // changed since, so even an ordinary dialog must be missing from the answer.
  const soon = Math.floor(Date.now() / 1000) + 60
  const { data } = await ann.call('dialog/list', { timerange: `${soon},${soon}` })
  expect(data).toMatchObject({ records: [], total: 0, deleted_id: [] })
  const { id: dialogId } = await group(ann)
  // An outsider gets a code of its own together with the dialog's id, not an empty list.
  expect(await eve.call('dialog/msg/list', { dialogId })).toMatchObject({ code: -4003, data: { dialogId } })
})

test('a changed task reaches those who work on the plan', async () => {
  const [ann, bob] = [phone(1001), phone(1011)]
  const { data } = await ann.call('plan/task/list', { projectId: '2001' })
  const task = data.records.find(({ name }: { name: string }) => name === '五层模板支设')
  // Moving the task to this step finishes it, which is why a completion time appears as well.
  const done = await ann.call('plan/task/edit', { taskId: task.id, flowItemId: 4 })
  expect(done.data).toMatchObject({ flowItemName: 'end|已完成', completeTime: expect.any(String) })
  // Bob hears of the change exactly once. Ann made it and has the answer to her call, so her
  // socket stays silent.
  expect(bob.heard('update')).toMatchObject([{ type: 'planTask', data: { id: task.id, owner: 1 } }])
  expect(ann.heard('update')).toEqual([])
})

test('a plan decides who may change its tasks, and the times of a main task span those of its sub-tasks', async () => {
  const [owner, helper, stranger] = [phone(1001), phone(1003), phone(1013)]
  const { data } = await owner.call('plan/task/list', { taskName: '五层模板支设', projectId: '2001' })
  const [{ id: taskId, planId, startTime }] = data.records
  const name = '五层模板支设（东段）'
  // The same edit is tried three times: a stranger is refused, the helper succeeds, and the helper
  // is refused as well once the owner has narrowed `taskUpdate`. Only the plan's setting changes
  // between the last two.
  expect(await stranger.call('plan/task/edit', { taskId, name })).toMatchObject({
    msg: '您没有权限进行此操作',
  })
  expect(await helper.call('plan/task/edit', { taskId, name })).toMatchObject({ data: { name } })
  await owner.call('plan/permission/update', { planId, taskUpdate: [1] })
  expect(await helper.call('plan/task/edit', { taskId, name })).toMatchObject({ msg: '您没有权限进行此操作' })

  const { data: subs } = await owner.call('plan/task/list', { parentId: taskId })
  // The sub-task keeps the main task's start and ends far later, so the main task's end has to
  // move to 2099 while its start stays.
  const times = [startTime, '2099-01-01 18:00']
  await owner.call('plan/task/edit', { taskId: subs.records[0].id, times })
  expect(await owner.call('plan/task/one', { taskId })).toMatchObject({
    data: { startTime, endTime: '2099-01-01 18:00:00', dialogId: expect.any(Number) },
  })
})

test('sub-tasks belong to the people of their main task, which tells how many are done', async () => {
  const [manager, worker] = [phone(1001), phone(1003)]
  const { data: plans } = await manager.call('plan/task/list', { projectId: '2001' })
  const { planId, columnId } = plans.records[0]
  // The sub-task names no owner, so the worker's right to finish it can come only from owning the
  // main task.
  const subtasks = [{ name: '弹线放样', owner: [], times: [] }]
  const order = { planId, columnId, name: '六层模板支设', owner: [1003], subtasks }
  const { data: main } = await manager.call('plan/task/add', order)
  const { data: subs } = await manager.call('plan/task/list', { parentId: main.id })
  const [{ id: taskId }] = subs.records

  await worker.call('plan/task/edit', { taskId, flowItemId: 4 })
  // The update about the main task may arrive among others, so the check looks for it anywhere in
  // the list. It counts one sub-task, one of them done.
  expect(manager.heard('update').map(({ data }) => data)).toContainEqual(
    expect.objectContaining({ id: main.id, subNum: 1, subComplete: 1 }),
  )
  // Now the manager acts and the worker listens, since the first frame was checked the other way
  // round.
  await manager.call('plan/task/remove', [{ id: taskId }])
  expect(worker.heard('update').map(({ data }) => data)).toContainEqual(
    expect.objectContaining({ id: main.id, subNum: 0 }),
  )
})

test('a message is answered, edited and reacted to, and a call reaches those whom it names', async () => {
  const [ann, bob] = [phone(1001), phone(1006)]
  const { id: dialogId } = await group(ann)
  const called =
    '<span class="mention" data-index="0" data-denotation-char="@" data-id="1001" data-value="周建国">' +
    '\uFEFF<span contenteditable="false"><span class="ql-mention-denotation-char">@</span>周建国</span>\uFEFF</span>'
  const text = `<p> ${called} 请看</p>`
  const { data: said } = await bob.call('dialog/msg/sendtext', { dialogId, text })
  expect(said.msg.text).toBe('<p> <span class="mention user" data-id="1001">@周建国</span> 请看</p>')
  // The mark is set on the copy for the person who was called.
  expect(ann.heard('add').at(-1)).toMatchObject({ data: { id: said.id, mention: 1 } })

  const { data: answer } = await ann.call('dialog/msg/sendtext', {
    dialogId,
    text: '<p>好</p>',
    replyId: said.id,
  })
  expect(answer.msg.replyData.id).toBe(said.id)
  // The symbol arrives as two UTF-16 halves written with slashes; D83D and DC4D together make 👍,
  // the form in which it is sent out below.
  await ann.call('dialog/msg/emoji', { msgId: said.id, symbol: '/uD83D/uDC4D' })
  // With `updateId` the sending call edits an existing message and adds none. Ann may answer and
  // react to Bob's message, but only Bob can change its text.
  const update = { dialogId, updateId: said.id, text: '<p>请看图</p>' }
  expect(await ann.call('dialog/msg/sendtext', update)).toMatchObject({ msg: '只能编辑自己的消息' })
  await bob.call('dialog/msg/sendtext', update)
  // Given a message id, the list holds just the answers to that message; a `prevId` of 0 shows
  // that none comes before this one.
  const { data: thread } = await ann.call('dialog/msg/list', { dialogId, msgId: said.id })
  expect(thread.list).toMatchObject([{ id: answer.id, prevId: 0 }])
  // The last frame shows that the edit kept the reaction and the reply count while the text was
  // replaced.
  expect(ann.heard('update').at(-1)).toMatchObject({
    data: {
      modify: 1,
      replyNum: 1,
      emoji: [{ symbol: '👍', userIds: [1001] }],
      msg: { text: '<p>请看图</p>' },
    },
  })
})

test('whoever is added to a group has only what comes from now on to catch up with', async () => {
  const [owner, added] = [phone(1001), phone(1005)]
  const { id: dialogId } = await group(owner)
  await owner.call('dialog/group/adduser', { dialogId, userIds: [1005] })
  // The group already holds older messages, yet the newcomer has one unread: the notice about
  // being added.
  const { id, unread, lastMsg } = await group(added)
  expect([id, unread]).toEqual([dialogId, 1])
  // Its text names who did it.
  expect(lastMsg).toMatchObject({ type: 'notice', userId: 0 })
})
