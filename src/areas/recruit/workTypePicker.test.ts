/*
 * Mounts the picker over a stubbed answer with one group, one sub-group and one work type, then
 * taps buttons by their text. What was chosen is read from the `close` event, which the picker
 * emits when 确定 is tapped.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import WorkTypePicker from './WorkTypePicker.vue'

vi.mock('@/utils/api/recruit', () => ({
  workType: async () => ({
    data: [
      { id: 1, name: '主体', children: [{ id: 11, name: '钢筋', children: [{ id: 111, name: '钢筋工' }] }] },
    ],
  }),
}))

async function open(held?: { id: string; name: string }[]) {
  const picker = mount(WorkTypePicker, { props: { held } })
  // The stub answers asynchronously, so the buttons of the tree can be looked for only after this.
  await flushPromises()
  const button = (text: string) => picker.findAll('button').find((one) => one.text() === text)
  return { picker, button, tap: (text: string) => button(text)!.trigger('click') }
}

test('it opens with what the form holds, and hands over an emptied choice, too', async () => {
  const { picker, button, tap } = await open([{ id: '111', name: '钢筋工' }])
  expect(button('钢筋工')?.attributes('aria-pressed')).toBe('true')
  await tap('清除')
  await tap('确定')
  // One inner array for each event, holding its arguments: a single `close` whose only argument is
  // the empty list.
  expect(picker.emitted('close')).toEqual([[[]]])
})

test('without a choice there is nothing to confirm', async () => {
  const { picker, button, tap } = await open()
  expect(button('确定')).toBeUndefined()
  await tap('全选')
  await tap('确定')
  // The whole sub-group 11 stands for its work type 111, which is not listed beside it.
  expect(picker.emitted('close')).toEqual([[[{ id: 11, name: '钢筋' }]]])
})
