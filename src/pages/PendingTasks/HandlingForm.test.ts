/*
 * Mounts the handling form with a faked request and a faked modal, fills it in, presses its
 * button, and checks what was sent and which notice stands. The notice is real state shared by the
 * tests, so it is cleared before each of them.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { modal } from '@/platform/feedback'
import { notice } from '@/platform/feedback/notice'
import { inPage } from '@/platform/pages/testPage'
import type { AlarmTodo } from '@/utils/api/alarms'
import HandlingForm from './HandlingForm.vue'

const { reqTodoAudit } = vi.hoisted(() => ({ reqTodoAudit: vi.fn() }))
// Only `modal` is replaced. The real toasts still run, which is how a refusal reaches `notice`.
vi.mock('@/platform/feedback', async (load) => ({ ...(await load<object>()), modal: vi.fn() }))
vi.mock('@/utils/api/alarms', () => ({ reqTodoAudit }))

const way = { round: '1', latestRound: async () => '1' }

beforeEach(() => {
  notice.value = undefined
  reqTodoAudit.mockReset().mockResolvedValue({})
})

test.each([
  ['照片,描述', '已处理', '请上传图片'],
  ['描述', ' \n ', '请输入处理描述'],
  ['描述', ' 已处理', undefined],
])('a handling brings what the to-do asks for: %s', async (closedLoopReq, result, said) => {
  const { global } = inPage()
  const form = mount(HandlingForm, {
    props: { todo: { id: 7, closedLoopReq } as AlarmTodo, ...way },
    global,
  })
  await form.get('textarea').setValue(result)
  await form.get('.van-button').trigger('click')
  await flushPromises()
  if (said) expect(notice.value?.text).toBe(said)
  // The to-do holds the number 7 while the request must carry the string '7'. The blank before 已处理
  // must go out untouched, although a text of nothing but blanks is refused.
  expect(reqTodoAudit.mock.calls).toEqual(said ? [] : [[{ id: '7', result, imgs: [] }]])
  expect(modal).not.toHaveBeenCalled()
})

test('whoever is refused, as a colleague was faster, has the page ask for what has become of it', async () => {
  const { page, global } = inPage()
  page.visible = true
  const asked = vi.fn()
  page.on('refresh', asked)
  const todo = { id: 7, closedLoopReq: '描述' } as AlarmTodo
  const form = mount(HandlingForm, { props: { todo, ...way }, global })
  await form.get('textarea').setValue('已处理')
  // The request rejects with a bare string, and that string is what the notice must show.
  reqTodoAudit.mockRejectedValue('该待办已经处理')
  await form.get('.van-button').trigger('click')
  await flushPromises()
  expect(notice.value?.text).toBe('该待办已经处理')
  expect(asked).toHaveBeenCalledOnce()
})

test('where nothing is to be filled in, one tap alone reports nothing', async () => {
  const { global } = inPage()
  const form = mount(HandlingForm, { props: { todo: { id: 7 } as AlarmTodo, ...way }, global })
  // The calls add up over both rounds: 0 after the modal was dismissed, 1 after it was confirmed.
  for (const confirmed of [false, true]) {
    vi.mocked(modal).mockResolvedValueOnce({ confirmed })
    await form.get('.van-button').trigger('click')
    await flushPromises()
    expect(reqTodoAudit).toHaveBeenCalledTimes(Number(confirmed))
  }
})
