/*
 * Tours the plan page: the board in its several views, the list of plans, the statistics, and what
 * guests and newcomers see. Most stops are made by `board`, which opens a plan from the list,
 * waits until its board stands, and only then runs the steps it was given. Stops that begin in the
 * list itself are written out. Several of them add or change tasks and plans, so the texts they
 * use should stay distinct from those that others count.
 */
import type { Page } from 'playwright-core'
import { top, type Stop } from '../stop.ts'

/** The board takes no query: the list of plans opens it. */
const board = (about: string, steps: Stop['steps'] = async () => {}, plan = '主体结构施工计划'): Stop => ({
  path: 'pages/plan/index',
  about,
  // The wait for 新建任务 keeps the given steps from starting while the list is still on show. Passing
  // undefined as `steps`, as the stop for all plans does, brings in the empty default, so that
  // stop ends here.
  steps: async (phone) => {
    await top(phone).getByRole('button', { name: plan, exact: false }).first().click()
    await top(phone).getByRole('button', { name: '新建任务' }).waitFor()
    await steps(phone)
  },
})

/**
 * Switches the view of an open board; what the view shows must be waited for by the caller.
 */
const show = (phone: Page, view: string) => top(phone).getByRole('button', { name: view }).click()

export default [
  board('the board as a table', async (phone) => {
    const task = top(phone).locator('.name-cell', { hasText: '五层模板支设' }).first()
    await task.getByRole('button', { name: '子任务', exact: true }).click()
    await top(phone).getByText('支撑架搭设').waitFor()
  }),
  board('the board, after the phone has closed the app', async (phone) => {
    // The board was opened by a tap, not by a query, so after the reload the page has to know by
    // itself which plan was open.
    await phone.reload()
    await top(phone).getByText('五层模板支设').first().waitFor()
  }),
  board('all plans', undefined, '全部计划'),
  board('the board in columns', async (phone) => {
    await show(phone, '看板')
    await top(phone).getByRole('button', { name: '添加任务', exact: true }).first().click()
    await top(phone).getByPlaceholder('任务描述').fill('五层测量放线')
    await top(phone).getByRole('button', { name: '创建' }).click()
    await top(phone).getByText('五层测量放线').waitFor()
  }),
  board('another step from the board', async (phone) => {
    // The task's name is part of the button's label, which picks out this task among all the
    // status buttons.
    await top(phone).getByRole('button', { name: '任务状态：五层钢筋绑扎' }).first().click()
    await phone.getByRole('dialog', { name: '任务状态' }).getByText('进行中').click()
    await phone.getByText('修改成功').waitFor()
  }),
  board('a task takes longer on the time line', async (phone) => {
    await show(phone, '甘特图')
    await top(phone).getByRole('button', { name: '五层钢筋绑扎，显示' }).click()
    const end = top(phone).locator('.line', { hasText: '五层钢筋绑扎' }).locator('.end')
    // Must come before the measuring below: hiding the names may shift the bars, and a position
    // read earlier would then be stale.
    await top(phone).getByRole('button', { name: '隐藏任务名称' }).click()
    // `boundingBox` gives null for an element that is not visible; the defaults turn that into 0,
    // 0 instead of an error in the destructuring.
    const { x = 0, y = 0 } = (await end.boundingBox()) ?? {}
    await phone.mouse.move(x + 8, y + 10)
    await phone.mouse.down()
    // Drags 80 pixels to the left, from x + 8 to x - 72, in four moves of 20 pixels, so the page
    // gets several move events and not a single jump.
    await phone.mouse.move(x - 72, y + 10, { steps: 4 })
    await phone.mouse.up()
    // The 1 counts changed tasks that are not saved yet; the drag must have touched one task only.
    await top(phone).getByRole('button', { name: '未保存计划时间: 1' }).click()
    await top(phone).getByText('新计划时间').waitFor()
  }),
  board('its resources', async (phone) => {
    await show(phone, '资源统计')
    await top(phone).getByText('合计').waitFor()
  }),
  board('a search', async (phone) => {
    await top(phone).getByRole('button', { name: '搜索' }).click()
    await top(phone).getByRole('searchbox').fill('钢筋')
    // The count depends on the board's data: just one unfinished task may match the word.
    await top(phone).getByText('未完成任务 (1)').waitFor()
  }),
  {
    path: 'pages/plan/index',
    about: 'a plan is added',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '新建计划' }).click()
      // Narrowed to the dialog, so that its text field and its 添加 button are not mixed up with
      // others on the page.
      const form = top(phone).getByRole('dialog', { name: '新建计划' })
      await form.getByRole('textbox').fill('装饰装修计划')
      await form.getByRole('button', { name: '添加' }).click()
      await top(phone).getByRole('button', { name: '装饰装修计划' }).waitFor()
    },
  },
  {
    path: 'pages/plan/index',
    about: 'the statistics of a month',
    steps: async (phone) => {
      await top(phone).getByRole('tab', { name: '统计' }).click()
      await top(phone).getByRole('button', { name: '近7天' }).click()
      await phone.getByRole('button', { name: '近30天' }).click()
      for (const section of ['业务数据', '质量安全', '流程审批', '物联报警', '实名制']) {
        await top(phone).getByRole('tab', { name: section }).click()
        // A fixed pause, as the loop waits for no text of the section. Only the last section, 实名制,
        // is checked by a text of its own after the loop.
        await phone.waitForTimeout(700)
      }
      await top(phone).getByText('考勤走势').waitFor()
    },
  },
  { path: 'pages/plan/index', as: 'newcomer', about: 'not verified' },
  { path: 'pages/plan/index', as: 'visitor', about: 'a guest' },
  { path: 'pages/plan/noticeBoard/index', as: 'worker' },
] satisfies Stop[]
