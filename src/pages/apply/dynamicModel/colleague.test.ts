import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { openForm } from '@/areas/forms/form'
import { modal } from '@/platform/feedback'
import type { FormField } from '@/utils/api/formConf'
import { getDataChange } from '@/utils/api/forms'
import { tellOfColleague } from './colleague'

vi.mock('@/utils/api/forms')
vi.mock('@/platform/feedback')

test('a colleague has changed prices that somebody may not see, with their total, and texts', async () => {
  setActivePinia(createPinia())
  vi.mocked(getDataChange).mockResolvedValue({ code: 200, msg: '', data: null } as never)
  const field = (name: string, config = {}): FormField => ({
    __vModel__: name,
    __config__: { qvKey: 'input', label: name, ...config },
  })
  const Summary = [{ summaryNumber: 1, summaryConnect: 'total' }]
  const children = ['count', 'cost'].map((name) => field(name, { isSubTable: true, parentVModel: 'rows' }))
  const fields = [
    ...['price', 'place', 'floor', 'total'].map((name) => field(name)),
    field('work', { qvKey: 'editor' }),
    { ...field('rows', { qvKey: 'table', children }), showSummary: true, Summary },
  ]
  // Somebody had rounded it off.
  const total = { before: '820', here: '800' }
  const rows = (cost: number) => [{ count: 2, cost }]
  const before = {
    id: '7',
    price: '410',
    place: '东区',
    floor: '1',
    total: total.before,
    work: '<p>浇筑</p>',
    rows: rows(410),
  }
  const form = openForm(
    { fields },
    {
      record: {
        ...before,
        price: '433',
        place: '西区',
        floor: '2',
        work: '<p>停机<img src="a"></p>',
        rows: rows(433),
      },
      draft: { before, form: { price: '390', place: '南区', total: total.here, work: '<p>绑扎</p>' } },
      maySee: (name) => !['price', 'rows-cost'].includes(name),
    },
  )
  await tellOfColleague(form, { modelId: 'm', id: '7', type: 1 })
  expect(vi.mocked(modal).mock.lastCall?.[0].content).toBe(
    '“floor”已更新。\n“total”已更新。\n“place”现在是您写的，同事写的是：西区。\n' +
      '“work”现在是您写的，同事写的是：停机。\n请核对后再提交。',
  )
})
