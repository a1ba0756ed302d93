/*
 * Lists the tour's stops for the message, file and contact pages; a stop gives a page path and may
 * add a query, a role and steps that drive the page through Playwright. Before the list is built,
 * the module picks conversations out of the server's data and adds a long one of its own, so
 * importing it changes data that the server shares. Steps check mainly by waiting: a text that
 * does not turn up makes `waitFor` time out and fails the stop. Where counts or order matter, the
 * steps throw an error of their own.
 */
import type { Locator, Page } from 'playwright-core'
import '../../server/site/messaging.ts'
import { conversations, found, say } from '../../server/site/messagingDialogs.ts'
import { top, type Stop } from '../stop.ts'

/**
 * The first conversation in the collection's order, read before `found` below runs. Many stops
 * lean on its content, such as its vote, its word chain and the 11 on its settings button, so
 * another one in first place would break them.
 */
const [dialogId] = conversations.keys()
/**
 * If no conversation matches, this and the two ids below are undefined, and the stops that use
 * them open without a dialog id.
 */
const taskDialogId = [...conversations.values()].find(({ groupType }) => groupType === 'task')?.id
const botDialogId = [...conversations.values()].find(({ bot, seats }) => bot && seats.has(1001))?.id
/**
 * The assistant's conversation is kept out by `!one.bot`, should it be of type 'user' as well.
 */
const privateId = [...conversations.values()].find(
  (one) => one.type === 'user' && !one.bot && one.seats.has(1001),
)?.id

/**
 * A group of its own for the two stops that scroll far, so that their 150 messages do not push
 * away what other stops look for in the first conversation.
 */
const rounds = found({ name: '夜间巡查', ownerId: 1003, projectId: '2001', members: [1001, 1003] })
// The first message finds nothing said yet and gets reply id 0. Numbers 2 to 150 then answer that
// first one, which makes the 149 replies a later stop taps on. The time lies 1e9 ms back, about
// eleven and a half days, and 1001 counts as a reader of them all.
for (let number = 1; number <= 150; number++)
  say(rounds, 1003, {
    at: Date.now() - 1e9,
    readers: new Set([1001]),
    replyId: rounds.said[0]?.id ?? 0,
    msg: { text: `<p>第${number}次巡查，一切正常。</p>` },
  })

/** The numbers of the rounds that are drawn. */
async function roundsIn(list: Locator) {
  // Reads the rows in document order and does not wait for any to appear. A row reading 第40次 gives
  // 40; a row without such a number gives NaN, which equals nothing and so trips the comparison of
  // neighbours further down.
  const texts = await list.locator('[data-key]').allInnerTexts()
  return texts.map((text) => Number(/第(\d+)次/.exec(text)?.[1]))
}

/**
 * Leaves the words in the search field and does not wait for a result; the caller does that by
 * hovering or clicking on what should come up. The first 更多 button is meant here, while the stops
 * that start a vote or a word chain need the last one.
 */
async function searchFor(phone: Page, words: string) {
  await top(phone).getByRole('button', { name: '更多' }).first().click()
  await phone.getByRole('dialog').getByRole('button', { name: '搜索消息' }).click()
  await top(phone).getByPlaceholder('搜索消息').fill(words)
}

export default [
  {
    path: 'pages/news/index',
    about: 'pin a conversation',
    steps: async (phone) => {
      const row = top(phone).getByRole('listitem').filter({ hasText: '工地小助手' })
      const mark = row.getByLabel('已置顶')
      // Another phone of the tour may have been here.
      const isPinned = await mark.isVisible()
      await row.getByRole('button').click({ button: 'right' })
      // Works from either state and checks for the opposite one. `exact` is needed because 取消置顶
      // contains 置顶, so a loose match could hit the wrong action.
      await phone.getByRole('button', { name: isPinned ? '取消置顶' : '置顶', exact: true }).click()
      await mark.waitFor({ state: isPinned ? 'detached' : 'visible' })
    },
  },
  {
    path: 'pages/news/index',
    about: 'search',
    steps: async (phone) => {
      await top(phone).getByPlaceholder('搜索').fill('塔吊')
      await top(phone).getByText('力矩限位').first().waitFor()
    },
  },
  {
    path: 'pages/news/index',
    about: 'marked messages',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '更多筛选' }).click()
      await phone.getByRole('dialog').getByText('标注').click()
      await top(phone).getByText('请周工确认整改方案').waitFor()
    },
  },
  { path: 'pages/news/index', as: 'nobody', about: 'signed out' },
  { path: 'pages/news/index', as: 'newcomer', about: 'not verified' },
  {
    path: 'pages/news/index',
    as: 'worker',
    about: 'leads to the chat',
    steps: async (phone) => {
      await top(phone).getByRole('listitem').first().getByRole('button').click()
      await top(phone).getByRole('button', { name: '返回' }).waitFor()
    },
  },
  { path: 'pages/news/DialogWrapper/index', query: { data: { dialogId } } },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'answer a message',
    query: { data: { dialogId } },
    steps: async (phone) => {
      await top(phone).getByText('木工班组收到。').first().click({ button: 'right' })
      await phone.getByRole('dialog').getByRole('button', { name: '回复' }).click()
      // Enters the text one character after another, where `fill` would set it in one go.
      await top(phone).getByLabel('消息', { exact: true }).pressSequentially('好的')
      await top(phone).getByRole('button', { name: '发送', exact: true }).click()
      // No `first()` here: Playwright refuses to click when two elements match, so just one
      // message on the page may show a count of replies.
      await top(phone)
        .getByText(/\d条回复/)
        .click()
      await phone.getByRole('dialog', { name: '回复消息' }).getByText('好的').first().waitFor()
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'a message that is too long for some screens',
    query: { data: { dialogId: privateId } },
    steps: async (phone) => {
      // Two hundred short lines, sent to the private conversation so that the first one, which
      // other stops scroll through, does not grow by them.
      await top(phone).getByLabel('消息', { exact: true }).fill('钢管\n'.repeat(200))
      await top(phone).getByRole('button', { name: '发送', exact: true }).click()
      // A locator is looked up anew at each use, so the same constant serves to click the button
      // and then to see that it is gone.
      const rest = top(phone).getByRole('button', { name: '展开' })
      await rest.click()
      await rest.waitFor({ state: 'detached' })
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'earlier messages of all kinds',
    query: { data: { dialogId } },
    steps: async (phone) => {
      const list = top(phone).getByRole('log')
      // The wheel acts on whatever lies under the mouse, so the pointer must rest on the list
      // before the scrolling starts.
      await list.hover()
      // The list is only scrolled upwards, 300 pixels at a time. `isVisible` asks whether the text
      // is drawn with a size, not whether it lies inside the screen, so a message counts as soon
      // as the list has rendered it.
      for (const text of ['请选择后投票', '参与接龙', '点击加入会议'])
        while (!(await list.getByText(text).isVisible())) await phone.mouse.wheel(0, -300)
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'one finger leads up and back to the end',
    query: { data: { dialogId } },
    steps: async (phone) => {
      const list = top(phone).getByRole('log')
      let pages = 0
      // Listens only from here on, so requests made before the steps began are not counted.
      // `endsWith` gives true or false, which `Number` turns into 1 or 0.
      phone.on('request', (request) => (pages += Number(request.url().endsWith('/dialog/msg/list'))))
      // The finger stays down until the `touchend` below; both jumps of the list happen while the
      // page believes that it is being touched.
      await list.dispatchEvent('touchstart')
      await list.evaluate((box) => (box.scrollTop = 0))
      // Two seconds leave room for a page too many. Exactly one must come: 0 means that reaching
      // the top loaded nothing, 2 that the list went on loading under the resting finger.
      await phone.waitForTimeout(2000)
      if (pages !== 1) throw new Error(`${pages} pages came`)
      await list.evaluate((box) => (box.scrollTop = box.scrollHeight))
      await list.dispatchEvent('touchend')
      await phone.waitForTimeout(500)
      // Runs inside the page, where `top` is the edge of the box and hides the imported helper. A
      // row counts if any part of it overlaps the box: with a box from 100 to 700, a row from 650
      // to 720 counts and one from 700 to 760 does not.
      const rows = await list.evaluate((box) => {
        const { top, bottom } = box.getBoundingClientRect()
        const places = [...box.querySelectorAll('[data-key]')].map((row) => row.getBoundingClientRect())
        return places.filter((row) => row.bottom > top && row.top < bottom).length
      })
      // A list that ends in blank space, or has lost its rows after the jump, shows fewer than
      // three.
      if (rows < 3) throw new Error(`${rows} messages stand at the end`)
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'reads on from an old message',
    query: { data: { dialogId: rounds.id } },
    steps: async (phone) => {
      await searchFor(phone, '第40次')
      const list = top(phone).getByRole('log')
      // Waits until the found message is drawn and puts the pointer on the list for the wheel.
      await list.getByText('第40次').hover()
      // There is no step in the loop's head: `last` moves on to the lowest number drawn, and the
      // loop ends once that is 150.
      for (let last = 40; last < 150;) {
        await phone.mouse.wheel(0, 300)
        const numbers = await roundsIn(list)
        // `at &&` skips the first row, which has no neighbour above. Rows 41, 42, 44 throw, since
        // 44 is not 42 + 1; so does a number drawn twice.
        if (numbers.some((number, at) => at && number !== numbers[at - 1]! + 1))
          throw new Error(`Messages are missing between these: ${numbers}`)
        // With no rows drawn at this moment, the old value stays and the loop scrolls again.
        last = numbers.at(-1) ?? last
      }
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'reads up through the answers to a message',
    query: { data: { dialogId: rounds.id } },
    steps: async (phone) => {
      await searchFor(phone, '第1次')
      // 149 is the 150 rounds less the first, which the others answer.
      await top(phone).getByText('149条回复').click()
      const list = phone.getByRole('dialog', { name: '回复消息' }).getByRole('log')
      await list.getByText('第150次').hover()
      // Starts at the newest answer and goes up until number 90 is among those drawn.
      for (let before = await roundsIn(list); !before.includes(90);) {
        await phone.mouse.wheel(0, -600)
        // On an iPhone, what has come above stands there when the finger rests.
        await phone.waitForTimeout(300)
        // Drops the message that is being answered, number 1: if it stayed on show, it would count
        // as common ground between any two views.
        const answers = (await roundsIn(list)).filter((number) => number > 1)
        // After each scroll at least one answer from the view before must still be drawn, or the
        // reader has lost the place. From 120–130 to 112–121 is fine, as 120 and 121 are in both;
        // from 120–130 to 90–100 throws.
        if (!answers.some((number) => before.includes(number)))
          throw new Error(`Whoever read ${before} stands at ${answers}`)
        before = answers
      }
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'group settings',
    query: { data: { dialogId } },
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '(11)' }).click()
      await phone.getByRole('dialog', { name: '群组设置' }).getByText('冯立新').waitFor()
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'a word chain',
    query: { data: { dialogId } },
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '更多' }).last().click()
      await phone.getByRole('dialog').getByRole('button', { name: '发起接龙' }).click()
      await phone.getByRole('dialog', { name: '发起接龙' }).getByText('参与接龙目前共1人').waitFor()
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'a vote outlives a wrong tap',
    query: { data: { dialogId } },
    steps: async (phone) => {
      const begin = async () => {
        await top(phone).getByRole('button', { name: '更多' }).last().click()
        await phone.getByRole('dialog').getByRole('button', { name: '发起投票' }).click()
      }
      // Made before the dialog exists, which is fine for a locator, and used for both openings of
      // it.
      const topic = phone.getByRole('dialog', { name: '发起投票' }).getByPlaceholder('请输入投票主题')
      await begin()
      await topic.fill('班前会几点开？')
      await phone.goBack()
      // The second `begin` must not start while the first dialog is still closing, or the topic
      // could be read from the old field.
      await topic.waitFor({ state: 'detached' })
      await begin()
      // Going back closed the dialog without sending; what was typed must be there when it opens
      // again.
      if ((await topic.inputValue()) !== '班前会几点开？') throw new Error('the topic is gone')
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'leads to its task',
    query: { data: { dialogId: taskDialogId } },
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '打开任务' }).click()
      await top(phone).getByText('子任务').waitFor()
    },
  },
  {
    path: 'pages/news/DialogWrapper/index',
    about: 'the assistant',
    query: { data: { dialogId: botDialogId } },
  },
  { path: 'pages/news/file/index' },
  {
    path: 'pages/news/file/index',
    about: 'a folder names itself',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '安全交底' }).click()
      await top(phone).getByRole('heading', { name: '安全交底' }).waitFor()
    },
  },
  {
    path: 'pages/news/file/index',
    about: 'share a folder',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '安全交底' }).click({ button: 'right' })
      await phone.getByRole('dialog').getByRole('button', { name: '共享' }).click()
      await phone.getByRole('dialog', { name: '共享设置' }).getByText('指定成员').click()
    },
  },
  {
    path: 'pages/news/file/fileDetail',
    query: { data: { id: 1, name: '工程周报', ext: 'pdf', type: 'pdf', size: 1773 } },
  },
  {
    path: 'pages/news/maillist/index',
    about: 'a new group',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '发起群聊' }).click()
      await top(phone).getByRole('button', { name: '选择人员' }).click()
      const sheet = phone.getByRole('dialog', { name: '选择人员' })
      await sheet.getByRole('tab', { name: '通讯录' }).click()
      await sheet.getByRole('checkbox', { name: '林晓' }).click()
      await sheet.getByPlaceholder('搜索').fill('陈')
      await sheet.getByRole('checkbox', { name: '陈铁柱' }).click()
      // One person is ticked in the contact list and one after a search, so the count of 2 shows
      // that the first choice outlived the search.
      await sheet.getByText('确定 (2/10)').click()
      await top(phone).getByPlaceholder('输入群名称(必填)').fill('3号楼木工')
    },
  },
] satisfies Stop[]
