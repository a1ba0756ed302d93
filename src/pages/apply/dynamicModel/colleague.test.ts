import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { openForm } from '@/areas/forms/form'
import { modal } from '@/platform/feedback'
import type { FormField } from '@/utils/api/formConf'
import { getDataChange } from '@/utils/api/forms'
import { tellOfColleague } from './colleague'

vi.mock('@/utils/api/forms')
vi.mock('@/platform/feedback')

test('a colleague has changed prices that somebody may not see, and a place', async () => {
  setActivePinia(createPinia())
  vi.mocked(getDataChange).mockResolvedValue({ code: 200, msg: '', data: null } as never)
  const field = (name: string, config = {}): FormField => ({
    __vModel__: name,
    __config__: { qvKey: 'input', label: name, ...config },
  })
  const children = ['count', 'cost'].map((name) => field(name, { isSubTable: true, parentVModel: 'rows' }))
  const fields = [
    ...['price', 'place', 'floor'].map((name) => field(name)),
    field('rows', { qvKey: 'table', children }),
  ]
  const rows = (cost: number) => [{ count: 2, cost }]
  const before = { id: '7', price: '410', place: '东区', floor: '1', rows: rows(410) }
  const form = openForm(
    { fields },
    {
      record: { ...before, price: '433', place: '西区', floor: '2', rows: rows(433) },
      draft: { before, form: { price: '390', place: '南区' } },
      maySee: (name) => !['price', 'rows-cost'].includes(name),
    },
  )
  await tellOfColleague(form, { modelId: 'm', id: '7', type: 1 })
  expect(vi.mocked(modal).mock.lastCall?.[0].content).toBe(
    '“floor”已更新。\n“place”现在是您写的，同事写的是：西区。\n请核对后再提交。',
  )
})
