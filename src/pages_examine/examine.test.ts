/*
 * Mounts the approval pages and checks what they send to the server, what they answer to the page
 * that asked, and which pages stay open. A test sets the replies of the mocked API modules, then
 * calls `open`, which lays a third page over list and detail, and presses buttons by their text.
 * `flushPromises` lets replies settle before the outcome is read. The page stack isn't mocked, so
 * `openPaths` shows what a page really closed.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { modal } from '@/platform/feedback'
import { openPaths, pageKey, push, relaunch } from '@/platform/pages'
import { ask, topPage, useTable } from '@/platform/pages/stack'
import { markOf, officeContent } from '@/areas/approvals/content'
import { getUserList, PreviewFiledName } from '@/utils/api/approvals'
import * as office from '@/utils/api/officeApprovals'
import { FileDeleteById } from '@/utils/api/officeFiles'
import add from './add.vue'
import audit from './audit/index.vue'
import user from './selectList/user.vue'

// Vitest lifts these calls above the imports, so the pages get the mocked modules although they
// are imported earlier in the text.
vi.mock('@/utils/api/approvals')
vi.mock('@/utils/api/officeApprovals')
vi.mock('@/utils/api/officeFiles')
// The rest of the module stays real. `modal` confirms at once, so no save waits for a person.
vi.mock('@/platform/feedback', async (real) => ({
  ...(await real<object>()),
  modal: vi.fn(async () => ({ confirmed: true })),
  toast: vi.fn(),
}))

const reply = <T>(data: T) => ({ code: 200, msg: '', data })

beforeEach(() => {
  setActivePinia(createPinia())
  useTable(['list', 'detail', 'page'].map((path) => ({ path, meta: {} })))
  relaunch('/list')
  push('/detail')
})

/**
 * `ask` must run before `mount`, because `topPage()` has to be the new page when it is provided
 * under `pageKey`.
 */
async function open(page: Component, query: Record<string, unknown>) {
  const answer = vi.fn()
  ask('/page', query, answer, { by: 'field', about: [] })
  const wrapper = mount(page, { global: { provide: { [pageKey as symbol]: topPage() } } })
  await flushPromises()
  return { page: wrapper, answer }
}
const button = (page: VueWrapper, text: string) => page.findAll('button').find((one) => one.text() === text)!

test('where more people came than are sent at once, the server finds the others', async () => {
  // Ids run from 0 to 999, so user 5000 can only come from a call with a search key.
  const crowd = Array.from({ length: 1000 }, (_, at) => ({ userId: at, nickname: `工友${at}` }))
  vi.mocked(getUserList).mockImplementation(async (key) =>
    reply(key ? [{ userId: 5000, nickname: '林晓', userimg: '/lin.png' }] : crowd),
  )
  const { page, answer } = await open(user, { defaultVal: [{ userId: 7, realname: '周建国' }] })
  await page.get('input[type=search]').setValue('林')
  // The search may go out some time after the typing, so this polls for the call before the flush
  // lets its reply in.
  await vi.waitFor(() => expect(getUserList).toHaveBeenLastCalledWith('林'))
  await flushPromises()
  await page.get('[role=checkbox]').trigger('click')
  // Whoever was chosen before the search stays.
  expect(page.text()).toContain('已选择：2人')
  await button(page, '确定').trigger('click')
  // Ids leave as strings, and a missing picture as an empty one. User 7 is also in the crowd under
  // another nickname, but keeps the name that came with `defaultVal`.
  expect(answer).toHaveBeenCalledExactlyOnceWith([
    { userId: '7', realname: '周建国', img: '' },
    { userId: '5000', realname: '林晓', img: '/lin.png' },
  ])
})

const info = { examineStatus: 0, categoryTitle: '采购', categoryId: '6', examineRecordId: 'R3' }
const amount = { fieldId: 1, fieldName: 'amount', name: '金额', formType: 'number', value: '38600' }
const about = { ...info, createUser: null, createTime: '' }
/**
 * `read` marks the content with the amount 38600, as the person saw it. A server that now holds
 * 34307680 no longer matches it.
 */
const decision = { type: 'refuse', typeId: '3', recordId: 'R3', read: markOf(officeContent(about, [amount])) }
const holds = (value: string) => {
  // The status is 3 here but 0 in the mark. The decision with an unchanged amount still goes
  // through, so a new status alone doesn't block it.
  vi.mocked(office.QueryExamineInfo).mockResolvedValue(reply({ ...about, examineStatus: 3 }))
  vi.mocked(office.GetField).mockResolvedValue(reply([{ ...amount, value }]))
}

test('nobody decides about an amount that they have not read', async () => {
  holds('34307680')
  const { page } = await open(audit, { ...decision, recordId: 'R4' })
  await page.get('textarea').setValue('请补齐附件')
  await button(page, '保存').trigger('click')
  await flushPromises()
  expect(office.OaAuditExamine).not.toHaveBeenCalled()
  expect(openPaths()).toEqual(['list', 'detail'])
})

test('a decision closes the approval only when the server has taken it', async () => {
  holds('38600')
  const { page } = await open(audit, decision)
  // A refusal without remarks stops before the confirmation is even asked for.
  await button(page, '保存').trigger('click')
  expect(modal).not.toHaveBeenCalled()

  // Only the next call fails; the one after it gets the mock's usual answer, which the page takes
  // as success.
  vi.mocked(office.OaAuditExamine).mockRejectedValueOnce('该审批已处理')
  await page.get('textarea').setValue('请补齐附件')
  await button(page, '保存').trigger('click')
  await flushPromises()
  expect(openPaths()).toEqual(['list', 'detail', 'page'])
  expect(page.get('textarea').element.value).toBe('请补齐附件')

  await button(page, '保存').trigger('click')
  await flushPromises()
  // Success closes the detail page too, since it shows an approval that has now been decided.
  expect(openPaths()).toEqual(['list'])
  // The failed and the accepted attempt make two; the press with empty remarks never reached the
  // server.
  expect(office.OaAuditExamine).toHaveBeenCalledTimes(2)
  expect(office.OaAuditExamine).toHaveBeenLastCalledWith({
    ...{ typeId: '3', recordId: 'R3' },
    ...{ status: 2, remarks: '请补齐附件' },
  })
})

test('a corrected approval loses a file only once it was saved', async () => {
  const field = { fieldId: 1, fieldName: 'content', name: '事由', formType: 'textarea', isNull: 1 }
  const file = { fileId: 'f1', batchId: 'b1', name: '报价.pdf' }
  vi.mocked(office.QueryField).mockResolvedValue(reply([[field]]))
  vi.mocked(office.GetField).mockResolvedValue(reply([{ ...field, value: '买水泥' }]))
  vi.mocked(PreviewFiledName).mockResolvedValue(reply([]))
  vi.mocked(office.OaPreviewExamineFlow).mockResolvedValue(reply({ examineFlowList: [] }))
  vi.mocked(office.QueryExamineInfo).mockResolvedValue(
    reply({
      ...{ examineStatus: 2, categoryTitle: '采购', categoryId: '6', examineRecordId: 'R3' },
      ...{ createUser: null, createTime: '', batchId: 'b1', file: [file] },
      examineTravelList: [{ stay: 120, img: [] }],
    }),
  )
  const { page } = await open(add, { examineId: '6', id: '3', title: '采购' })
  expect(page.get('textarea').element.value).toBe('买水泥')
  // Removing the file only takes it off the page. The deletion on the server has to wait, or a
  // failed save would leave the old approval without its file.
  await page.get('[aria-label="删除报价.pdf"]').trigger('click')
  await flushPromises()
  expect(page.text()).not.toContain('报价.pdf')
  expect(FileDeleteById).not.toHaveBeenCalled()

  vi.mocked(office.SetOaExamine).mockRejectedValueOnce('考勤已封账')
  await button(page, '保存').trigger('click')
  await flushPromises()
  expect(FileDeleteById).not.toHaveBeenCalled()

  await button(page, '保存').trigger('click')
  await flushPromises()
  expect(FileDeleteById).toHaveBeenCalledExactlyOnceWith({ id: 'f1' })
  const [saved] = vi.mocked(office.SetOaExamine).mock.lastCall!
  // The travel entry came with `img`, which must not be sent back.
  expect(saved.oaExamineTravelList).toEqual([{ stay: 120 }])
  // The query's `id` 3 is saved as `examineId` of the approval, while its `examineId` 6 names the
  // category and goes into the flow data.
  expect(saved).toMatchObject({
    oaExamine: { categoryId: '6', batchId: 'b1', examineId: '3', content: '买水泥' },
    examineFlowData: { label: 0, examineId: '6', dataMap: {} },
  })
  expect(openPaths()).toEqual(['list', 'detail'])
})
