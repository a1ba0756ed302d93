/*
 * Lists stops for quality and safety inspections and for the snapshots people send in. They cover
 * the way of a record: raised, rectified by a worker, then reviewed. The helper choose fills the
 * boxes of a form, and the imported addPhoto supplies the picture before a submission. The last
 * entries are not written out but derived from the site's inspections, one for each detail page in
 * a small table.
 */
import type { Page } from 'playwright-core'
import { inspections } from '../../server/site/inspections.ts'
import { addPhoto, top, type Stop } from '../stop.ts'

/** Takes an option in a box of the form on top. */
async function choose(phone: Page, row: string, option: string, place = 0) {
  // A row is found by part of its text, and place counts its boxes from zero, so 3 means the
  // fourth box.
  await top(phone).locator('.form-row', { hasText: row }).locator('.choice-box').nth(place).click()
  await phone.getByRole('option', { name: option }).click()
}

export default [
  {
    path: 'pages/applications/quality/index',
    about: 'narrowed and scrolled to its end',
    // Both filters apply together. A record of another inspector must disappear before scrolling,
    // or the end reached could be that of the unfiltered list.
    steps: async (phone) => {
      const page = top(phone)
      await page.getByRole('button', { name: '全部状态' }).click()
      await phone.getByRole('option', { name: '待整改' }).click()
      await page.getByPlaceholder('请输入检查人姓名').fill('周')
      await page.getByText('陈铁柱 于').first().waitFor({ state: 'hidden' })
      await page.locator('.end').scrollIntoViewIfNeeded()
      await page.getByText('没有更多了').waitFor()
    },
  },
  {
    path: 'pages/applications/quality/index',
    about: 'an untouched new one is left without a question',
    // Waits for the province, so that the form has filled in its own part before going back. The
    // list must then reappear directly; a question about unsaved input would keep it from showing.
    steps: async (phone) => {
      await top(phone).locator('.add-button').click()
      await top(phone).getByText('浙江省').waitFor()
      await phone.goBack()
      await top(phone).getByText('待整改').first().waitFor()
    },
  },
  { path: 'pages/applications/quality/index' },
  { path: 'pages/applications/secure/index', as: 'worker' },
  {
    path: 'pages/applications/secure/index',
    about: 'nothing found',
    steps: async (phone) => {
      await top(phone).getByPlaceholder('请输入检查人姓名').fill('没有这个人')
      await top(phone).getByText('暂无数据').waitFor()
    },
  },
  {
    path: 'pages/applications/qualityaddMain/index',
    about: 'with the items of a discipline',
    // Area, kind and discipline are chosen first because the items offered depend on the
    // discipline.
    steps: async (phone) => {
      await choose(phone, '责任区域', '1号楼')
      await choose(phone, '指标性质', '实体指标')
      await choose(phone, '所属专业', '钢筋工程')
      await top(phone).getByText('保护层垫块到位').click()
      await top(phone).getByText('梧桐木作').waitFor()
    },
  },
  {
    path: 'pages/applications/qualityaddMain/index',
    about: 'whom the project no longer knows is asked for',
    // Submits with only the area chosen. The two expected messages are awaited first, since
    // waiting for hidden succeeds at once on a page where no message has appeared yet.
    steps: async (phone) => {
      await choose(phone, '责任区域', '东侧围墙')
      await top(phone).getByText('提交', { exact: true }).click()
      await top(phone).getByText('请选择整改人').waitFor()
      await top(phone).getByText('请填写责任单位').waitFor()
      await top(phone).getByText('请选择责任人').waitFor({ state: 'hidden' })
    },
  },
  {
    path: 'pages/applications/secureaddMain/index',
    about: 'another section empties what was chosen below it',
    // Four boxes in one row, each offering what fits the one before it, so they are filled from 0
    // to 3. Changing box 0 afterwards must clear the others, shown by the old section's text
    // disappearing.
    steps: async (phone) => {
      await choose(phone, '隐患信息', '高处作业')
      await choose(phone, '隐患信息', '临边防护', 1)
      await choose(phone, '隐患信息', '防护栏杆', 2)
      await choose(phone, '隐患信息', '楼层临边未设置防护栏杆', 3)
      await top(phone).getByText('重大').waitFor()
      await choose(phone, '隐患信息', '施工用电')
      await top(phone).getByText('临边防护').waitFor({ state: 'hidden' })
    },
  },
  {
    path: 'pages/applications/quality/index',
    about: 'a new one stands on top once it was raised',
    steps: async (phone) => {
      await top(phone).getByLabel('新增').click()
      await choose(phone, '责任区域', '1号楼')
      await choose(phone, '指标性质', '行为指标')
      await choose(phone, '所属专业', '资料管理')
      await top(phone).getByPlaceholder('请输入文本信息').fill('施工日志缺了三天')
      await addPhoto(phone)
      // Opens the deadline and confirms it without choosing, so the date offered by the picker is
      // used.
      await top(phone).locator('.form-row', { hasText: '整改时限' }).locator('.choice-box').click()
      await phone.getByText('确认').click()
      await top(phone).getByText('提交', { exact: true }).click()
      // Finds the new record by the text typed above, so the stop doesn't depend on an id given on
      // saving.
      await top(phone).getByText('施工日志缺了三天').waitFor()
    },
  },
  {
    path: 'pages/applications/Randomclap/index',
    about: 'to the last one',
    steps: async (phone) => {
      const end = top(phone).getByText('没有更多了')
      // Each pass brings the end into view so that more can load; isVisible doesn't wait, so it is
      // asked again after every scroll.
      while (!(await end.isVisible())) await top(phone).locator('.end').scrollIntoViewIfNeeded()
    },
  },
  {
    path: 'pages/applications/RandomclapAdd/index',
    as: 'worker',
    about: 'sent',
    steps: async (phone) => {
      await top(phone).getByPlaceholder('写出您发现的问题或建议').fill('楼梯间的灯坏了')
      await addPhoto(phone)
      await top(phone).getByText('提交', { exact: true }).click()
      await phone.getByText('提交成功').waitFor()
    },
  },
  {
    path: 'pages/applications/quality/index',
    as: 'worker',
    about: 'rectified by the one who has to',
    // Takes the second match, as nth counts from zero. The filter label at the end shows that the
    // page went back to the list after the success message.
    steps: async (phone) => {
      await top(phone).getByText('待整改').nth(1).click()
      await top(phone).getByPlaceholder('请输入内容').fill('已补齐缺失的资料')
      await addPhoto(phone)
      await top(phone).getByText('提交', { exact: true }).click()
      await phone.getByText('提交成功').waitFor()
      await top(phone).getByText('全部指标').waitFor()
    },
  },
  {
    path: 'pages/applications/secure/index',
    about: 'reviewed and rejected',
    steps: async (phone) => {
      await top(phone).getByText('待审核').first().click()
      await top(phone).getByPlaceholder('请输入内容').fill('仍有一处未整改')
      await addPhoto(phone)
      // Matched exactly, so that a longer text containing the word isn't hit. The message that
      // follows speaks of a completed review, whether the answer was yes or no.
      await top(phone).getByText('驳回', { exact: true }).click()
      await phone.getByText('审核成功').waitFor()
      await top(phone).getByText('全部等级').waitFor()
    },
  },
  ...(
    [
      ['qualityDZG', 'quality', 'DZG'],
      ['secureDetail', 'secure', 'DZG'],
      ['qualityDSH', 'quality', 'DSH'],
      ['secureDSHdetail', 'secure', 'DSH'],
      ['qualitySHTG', 'quality', 'SHTG'],
      ['secureSHDetail', 'secure', 'SHTG'],
    ] as const
  ).map(([page, family, state]) => {
    // Copies before reversing, as reverse works in place and would reorder the imported array for
    // everyone who uses it. Searching the reversed copy yields the last match in the original
    // order, limited to project 2001.
    const found = [...inspections]
      .reverse()
      .find((one) => one.family === family && one.projectId === '2001' && one.state === state)
    // The first row of the table gives pages/applications/qualityDZG/index with the id of the last
    // quality record in state DZG. If none matches, the id is an empty string and the entry stays
    // in the list.
    return { path: `pages/applications/${page}/index`, query: { id: found?.id ?? '' } }
  }),
  { path: 'pages/applications/qualityDetail/index' },
] satisfies Stop[]
