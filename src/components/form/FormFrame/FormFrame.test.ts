import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick, reactive, shallowReactive } from 'vue'
import FormRow from '../FormRow/index.vue'
import FormFrame from './index.vue'
import type { Rule } from './rules'

const toast = vi.hoisted(() => vi.fn())
vi.mock('@/platform/feedback', () => ({ toast }))

function form() {
  const record = reactive({ name: '', code: '' })
  const submit = shallowReactive({ busy: false, run: vi.fn(async () => true) })
  const page = mount(
    defineComponent(() => () => {
      const rules: Rule[] = [
        ['code', !!record.code, '请填写证号', '请全部填写'],
        ['name', !!record.name, '请填写名称'],
      ]
      return h(FormFrame, { rules, submit }, () => [
        h(FormRow, { label: '名称', name: 'name' }, () => h('input', { class: 'name' })),
        h(FormRow, { label: '证号', name: 'code' }, () => h('input', { class: 'code' })),
      ])
    }),
  )
  const marks = () => page.findAll('.mistake').map((mark) => mark.text())
  return { record, submit, page, marks, send: () => page.find('button').trigger('click') }
}

test('what is missing is marked at its row, and the first broken rule is said', async () => {
  const { record, submit, marks, send } = form()
  expect(marks()).toEqual([])

  await send()
  expect(marks()).toEqual(['请填写名称', '请填写证号'])
  expect(toast).toHaveBeenCalledExactlyOnceWith('请全部填写', { icon: 'error' })
  expect(submit.run).not.toHaveBeenCalled()

  record.code = '1'
  record.name = 'a'
  await nextTick()
  expect(marks()).toEqual([])
  await send()
  expect(submit.run).toHaveBeenCalledOnce()
})

test('a field that was left empty is marked, the others wait', async () => {
  const { page, marks } = form()
  await page.find('.name').trigger('focusout')
  expect(marks()).toEqual(['请填写名称'])
})
