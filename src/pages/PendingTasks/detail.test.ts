/*
 * Takes the detail page through the states of one to-do: the faked replies change, the page is
 * told that it shows again, and a look tells what is left of the form. What was typed at the start
 * decides whether the form survives.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import { reqAlarmCate, reqReviewList, reqTodoList, type AlarmTodo } from '@/utils/api/alarms'
import Detail from './detail.vue'

// Without a factory the mocked functions return undefined, so the replies must be set before the
// page is mounted.
vi.mock('@/utils/api/alarms')

const reply = <T>(data: T) => ({ code: 200, msg: '', data })
function todoIs(status: string, reviews = 0) {
  const todo = {
    id: 7,
    status,
    ruleName: '临边防护缺失',
    alarmTime: '',
    closedLoopReq: '描述',
    categoryCode: '',
  }
  vi.mocked(reqTodoList).mockResolvedValue(reply({ records: [todo as unknown as AlarmTodo], total: 1 }))
  vi.mocked(reqReviewList).mockResolvedValue(reply(Array.from({ length: reviews }, () => ({}) as never)))
}
beforeEach(() => {
  vi.mocked(reqAlarmCate).mockResolvedValue(reply([]))
  todoIs('PENDING')
})

async function open(words: string) {
  const { page, global } = inPage({ id: '7' })
  page.visible = true
  const detail = mount(Detail, { global })
  await flushPromises()
  await detail.get('textarea').setValue(words)
  // Gives the typed text, or false without a field, then whether the page says that a handling was
  // submitted, then whether there is a button.
  return async () => {
    page.tell('show')
    await flushPromises()
    const field = detail.find('textarea')
    return [
      field.exists() && field.element.value,
      detail.text().includes('处理已经提交'),
      detail.find('.van-button').exists(),
    ]
  }
}

test('what somebody writes outlives the handling of a colleague, and can be sent if that is refused', async () => {
  const look = await open('护栏已补好')
  expect(await look()).toEqual(['护栏已补好', false, true])
  todoIs('PROCESSED')
  expect(await look()).toEqual(['护栏已补好', true, false])
  // After the rejection the button is back, and the words typed at the start are still in the
  // field.
  todoIs('REJECT', 1)
  expect(await look()).toEqual(['护栏已补好', true, true])
})

test('whoever has written nothing has no form while others decide', async () => {
  const look = await open('')
  todoIs('PROCESSED')
  expect(await look()).toEqual([false, false, false])
})
