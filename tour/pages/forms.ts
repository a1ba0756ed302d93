/*
 * Lists stops for forms and lists that are built from a model, including their scripts, pickers,
 * tables and formulas. The index page takes a plain moduleId, whereas form and detail take a
 * config that the helper packs as base64 JSON. The select and linkage pages get a data object
 * instead. Steps fill fields through the top page and usually reach options and dialogs through
 * the phone itself. They end on a text that only the script, formula or search in question should
 * bring about.
 */
import { Buffer } from 'node:buffer'
import type { Page } from 'playwright-core'
import { top, type Stop } from '../stop.ts'

/** The pages of a record get their parameters like this. */
const config = (params: object) => Buffer.from(JSON.stringify(params)).toString('base64')

/** Writes a stroke across the pad that has just opened. */
async function sign(phone: Page) {
  // Found by its accessible name, so that no other open dialog can be taken for the pad.
  const pad = phone.getByRole('dialog', { name: '请签名' })
  // Once it has slid in.
  await pad.locator('svg').tap({ trial: true })
  // Playwright's own touch input can only tap, so the stroke is sent as raw touch events over the
  // DevTools protocol. Such a session exists only in Chromium browsers.
  const finger = await phone.context().newCDPSession(phone)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  // Coordinates are CSS pixels of the viewport, not of the pad, so the pad must cover the whole
  // stroke from (120, 200) to (240, 600).
  await touch('touchStart', { x: 120, y: 200 })
  // Moves 30 right and 100 down each time: (150, 300), (180, 400), (210, 500), (240, 600). Each
  // event is awaited, so the points arrive in order.
  for (const step of [1, 2, 3, 4]) await touch('touchMove', { x: 120 + 30 * step, y: 200 + 100 * step })
  // Passes no points, as the protocol demands for touchEnd: the finger has left the screen.
  await touch('touchEnd')
  await pad.getByRole('button', { name: '确定' }).tap()
}

export default [
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: '695177665614709061' },
    about: 'a form alone',
  },
  { path: 'pages/apply/dynamicModel/index', query: { moduleId: 'supplier' }, about: 'a list' },
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: 'visitor' },
    about: 'scripts',
    // The explanation field appears only as the answer to choosing 其他, so seeing it proves that
    // the form's script ran.
    steps: async (phone) => {
      await top(phone).getByLabel('来访事由').tap()
      await phone.getByRole('option', { name: '其他' }).tap()
      await top(phone).getByText('事由说明').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: 'visitor' },
    about: 'signed with a finger',
    // Fills everything the visitor form asks for before registering, as the success message at the
    // end depends on the form being accepted. The signature button must come right before sign,
    // which expects the pad to be opening.
    steps: async (phone) => {
      const own = top(phone)
      await own.getByLabel('姓名').fill('温晚晴')
      await own.getByLabel('手机号码').fill('15400000099')
      await own.getByLabel('来访事由').tap()
      await phone.getByRole('option').first().tap()
      await own.getByText('请选择接待人').tap()
      const picker = phone.getByRole('dialog', { name: '选择用户' })
      // Searching first narrows the tree. The tap is then limited to a treeitem, so the same name
      // elsewhere in the dialog is not hit.
      await picker.getByRole('searchbox').fill('叶知秋')
      await picker.getByRole('treeitem').getByText('叶知秋').tap()
      await picker.getByRole('button', { name: '确定' }).tap()
      await own.getByRole('button', { name: '添加签名' }).tap()
      await sign(phone)
      await own.getByRole('button', { name: '登记' }).tap()
      await phone.getByText('新建成功').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: 'stock' },
    about: 'only read',
    // After the tab is tapped, steel must leave the page before cement is looked for. This shows
    // that the list was replaced and not merely extended.
    steps: async (phone) => {
      await top(phone).getByText('不足，请补货').first().waitFor()
      await top(phone).getByRole('tab', { name: '水泥砂石' }).tap()
      await top(phone).getByText('螺纹钢').first().waitFor({ state: 'detached' })
      await top(phone).getByText('普通硅酸盐水泥').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: 'supplier' },
    about: 'a search',
    // The supplier searched for may already be in the full list, so its presence alone proves
    // nothing. The other supplier has to be gone first.
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '筛选' }).tap()
      await phone.getByRole('textbox', { name: '名称' }).fill('青松')
      await phone.getByRole('button', { name: '检索' }).tap()
      await phone.getByText('白杨木业商行').waitFor({ state: 'detached' })
      await top(phone).getByText('青松建材有限公司').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: 'supplier' },
    about: 'a record',
    steps: async (phone) => {
      await top(phone).getByText('石桥商品混凝土有限公司').tap()
      await top(phone).getByText('信用等级').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: 'pour' },
    about: 'fields that a script had shown, to read and to correct',
    // Checks the same record twice, first as plain text when read, then as an input field after
    // 编辑. The field must be shown from the stored values, because nothing is chosen here that
    // could trigger it.
    steps: async (phone) => {
      await top(phone).getByText('3号楼七层梁板').tap()
      await top(phone).getByText('泵管堵塞').waitFor()
      await top(phone).getByRole('button', { name: '编辑' }).tap()
      await top(phone).getByLabel('停工原因').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'diary', btnType: 'btn_add' }) },
    about: 'a new record',
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'supplier', btnType: 'btn_add' }) },
    about: 'a pattern',
    // 123 is no phone number, so confirming must bring up the pattern's message instead of saving.
    // The message may show in more than one place, hence first().
    steps: async (phone) => {
      await top(phone).getByLabel('名称').fill('青松建材')
      await top(phone).getByLabel('联系电话').fill('123')
      await top(phone).getByRole('button', { name: '确定' }).tap()
      await top(phone).getByText('请输入正确的手机号码').first().waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: 'materialEntry' },
    about: 'records in every state, and by kind',
    steps: async (phone) => {
      await top(phone).getByText('审核中').first().waitFor()
      await top(phone).getByRole('tab', { name: '木材' }).tap()
      await top(phone).getByText('青松建材有限公司').first().waitFor({ state: 'detached' })
      await top(phone).getByText('白杨木业商行').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'machineCheck', btnType: 'btn_add' }) },
    about: 'tabs with fields of most kinds',
    // One tap on 全部已检查 has to tick the whole group; a single checkbox, queried with checked: true,
    // stands for the rest.
    steps: async (phone) => {
      await top(phone).getByRole('tab', { name: '检查' }).tap()
      await top(phone).getByText('全部已检查').tap()
      await top(phone).getByRole('checkbox', { name: '附着', checked: true }).waitFor()
      await top(phone).getByRole('tab', { name: '签字' }).tap()
      await top(phone).getByText('检查人签名').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'wages', btnType: 'btn_add' }) },
    about: 'a script that goes through the rows of a roster',
    steps: async (phone) => {
      await top(phone).getByLabel('班组').tap()
      await phone.getByRole('option', { name: '钢筋班' }).tap()
      // The roster must have its two rows before the next line, because all() doesn't wait and
      // returns just the fields present at that moment.
      await top(phone).getByText('(2)').waitFor()
      for (const days of await top(phone).getByLabel('出勤').all()) await days.fill('26')
      await top(phone).getByLabel('全勤奖').first().fill('300')
      // Moves the focus out of the bonus field, so that its value is committed before the total is
      // read.
      await top(phone).getByLabel('出勤').first().tap()
      // The total in Chinese capital numerals, 22,440 yuan, for two people with 26 days each and
      // one bonus of 300.
      await top(phone).getByText('贰万贰仟肆佰肆拾元整').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/detail',
    query: { config: config({ modelId: 'stock', id: '' }) },
    about: 'without a record',
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'materialEntry', btnType: 'btn_add' }) },
    about: 'a table with rows from a catalogue, sums and a linked record',
    // Follows two links. Picking the supplier must fill in its contact, and picking from the
    // catalogue must add a row. The button reading 确定（1） confirms that exactly one item is ticked.
    steps: async (phone) => {
      await top(phone).getByText('请选择供应商').tap()
      await top(phone).getByText('白杨木业商行').tap()
      await top(phone).getByRole('button', { name: '确定' }).tap()
      await top(phone).getByText('戴白杨').waitFor()
      await top(phone).getByRole('button', { name: '从目录选取' }).tap()
      await top(phone).getByText('方木').tap()
      await top(phone).getByRole('button', { name: '确定（1）' }).tap()
      await top(phone).getByLabel('数量').fill('100')
      // 100 pieces come to 2,600 yuan, which means 26 apiece, written in Chinese capital numerals.
      await top(phone).getByText('贰仟陆佰元整').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'requisition', btnType: 'btn_add' }) },
    about: 'a script fills a table, and fills it again',
    // The first result is awaited before the second choice, otherwise the table might never have
    // been filled the first time.
    steps: async (phone) => {
      const choose = async (work: string) => {
        await top(phone).getByLabel('用途').tap()
        await phone.getByRole('option', { name: work }).tap()
      }
      await choose('墙体砌筑')
      await top(phone).getByText('中砂').waitFor()
      await choose('临边防护')
      await top(phone).getByText('反光背心').waitFor()
      // Rows from the first choice must be gone, which tells refilling from appending.
      await top(phone).getByText('普通硅酸盐水泥').waitFor({ state: 'detached' })
    },
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'costSheet', btnType: 'btn_add' }) },
    about: 'tables whose formulas need the head of the form',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '从目录选取' }).tap()
      await top(phone).getByText('方木').tap()
      await top(phone).getByRole('button', { name: '确定（1）' }).tap()
      await top(phone).getByLabel('数量').fill('100')
      // 2,730 yuan for the same item and quantity that give 2,600 in the material entry: 130 or 5%
      // more, so the plain product of price and quantity would not pass.
      await top(phone).getByText('贰仟柒佰叁拾元整').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'handover', btnType: 'btn_add' }) },
    about: 'many steps, and panels with numbers',
    steps: async (phone) => {
      await top(phone).getByText('现场情况').tap()
      await top(phone).getByText('临时用电').tap()
      await top(phone).getByText('已断电').waitFor()
    },
  },
  {
    path: 'pages/apply/dynamicModel/index',
    query: { moduleId: 'requisition' },
    about: 'buttons of the list: one changes its row, one opens a page',
    // The row must show its new state before the menu is opened again, so that the second press
    // meets the updated list.
    steps: async (phone) => {
      const press = async (button: string) => {
        // Dispatches the event straight to the button, without the scrolling and hit checks a tap
        // would make.
        await top(phone).getByRole('button', { name: '更多' }).dispatchEvent('click')
        await phone.getByRole('button', { name: button }).tap()
      }
      await press('已备好')
      await top(phone).getByText('瓦工一班（已备好）').waitFor()
      await press('领料单')
      await top(phone).getByText('3号楼五层').waitFor()
    },
  },
  {
    path: 'pages/apply/popSelect/index',
    query: {
      data: {
        type: 'relation',
        modelId: 'supplier',
        columnOptions: [{ label: '名称', value: 'title' }],
        relationField: 'title',
        id: [],
      },
    },
  },
  {
    path: 'pages/apply/tableLinkage/index',
    query: {
      data: {
        actionConfig: {
          dataSource: 'dynamic',
          interfaceId: 'materials',
          columnOptions: [{ label: '名称', value: 'name' }],
        },
        present: [],
      },
    },
  },
  {
    path: 'pages/apply/dynamicModel/form',
    query: { config: config({ modelId: 'machineCheck', btnType: 'btn_add' }) },
    about: 'picked machines and people, and a text with marks',
    steps: async (phone) => {
      const own = top(phone)
      await own.getByText('请选择机械设备').tap()
      await own.getByText('2号塔吊').tap()
      await own.getByRole('button', { name: '确定' }).tap()
      // The model number was not typed or tapped, so it must have come along with the picked
      // machine.
      await own.getByText('QTZ125').waitFor()

      await own.getByRole('tab', { name: '检查' }).tap()
      const text = own.locator('[contenteditable=true]')
      // Gives the text the focus. Both the bold button and the keyboard input below act on the
      // focused place, and phone.keyboard has no target of its own.
      await text.tap()
      await own.getByRole('button', { name: '粗体' }).tap()
      await phone.keyboard.type('停用')
      // Looks inside a b element, so plain text without the mark doesn't count.
      await text.locator('b', { hasText: '停用' }).waitFor()

      await own.getByRole('tab', { name: '签字' }).tap()
      await own.getByText('请选择抄送').tap()
      const picker = phone.getByRole('dialog', { name: '选择用户' })
      await picker.getByRole('searchbox').fill('叶知秋')
      await picker.getByRole('treeitem').getByText('叶知秋').tap()
      await picker.getByRole('button', { name: '确定' }).tap()
      await own.getByText('叶知秋').waitFor()
    },
  },
] satisfies Stop[]
