/*
 * Checks how pay and tags are worded, then mounts the tags sheet to see that a new salary leaves
 * the other held values alone.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { salaryOf, tagsOf } from './salary'
import TagsSheet from './TagsSheet.vue'

// Only the slot is rendered, so the sheet's own input and buttons can be reached.
vi.mock('@/platform/feedback/Layer.vue', () => ({ default: { template: '<div><slot /></div>' } }))

test.each([
  ['日结', '420', '420元/天'],
  ['计量', '0800', '0800元/个'],
  ['面议', '420', '面议'],
])('pay by %s reads with its unit', (payType, expectedSalary, text) => {
  expect(salaryOf({ payType, expectedSalary })).toBe(text)
})

test('whoever changes the salary keeps the tags', async () => {
  const held = {
    positionTag: [{ period: '短期工' }, { proficiency: '大工' }, { constitute: '班组' }],
    payType: '月结',
    expectedSalary: '9000',
  }
  expect(tagsOf(held)).toEqual(['短期工', '大工', '班组', '月结'])
  const sheet = mount(TagsSheet, { props: { held } })
  const submit = async (salary: string) => {
    await sheet.get('input').setValue(salary)
    await sheet.findAll('button').at(-1)!.trigger('click')
    await flushPromises()
    // Arguments of the latest `close`, or undefined as long as the sheet hasn't closed.
    return sheet.emitted('close')?.at(-1)
  }
  expect(await submit('12.5')).toBeUndefined()
  expect(sheet.text()).toContain('请输入正确的期望薪资')
  // The tags must come back with the new salary, not just the changed field.
  expect(await submit('9500')).toEqual([{ ...held, expectedSalary: '9500' }])
})
