import { expect, test } from 'vitest'
import { cloneJSON } from '@/functions/values'
import type { FormField } from '@/utils/api/formConf'
import { listOf, type Values } from '../fields'
import { cellOf } from '../spots'
import { openForm } from '.'

const field = (qvKey: string, name: string, config?: object, more?: object): FormField => ({
  __vModel__: name,
  __config__: { qvKey, label: name, ...config },
  ...more,
})
const inRow = { isSubTable: true, parentVModel: 'log' }
const expression = [{ __vModel__: 'log.days' }, '×', { __vModel__: 'pay' }]
const children = [
  field('input', 'who', inRow),
  field('relationFormAttr', 'phone', inRow),
  field('inputNumber', 'days', inRow),
  field('uploadImg', 'photos', inRow),
  field('calculate', 'cost', inRow, { expression, isStorage: 0 }),
]
const summary = { summaryField: ['cost'], Summary: [{ summaryNumber: 1, summaryConnect: 'total' }] }
const log = field('table', 'log', { children }, { showSummary: true, ...summary })
const conf = {
  fields: [
    field('inputNumber', 'pay'),
    log,
    field('inputNumber', 'total'),
    field('textarea', 'work'),
    field('usersSelect', 'people', {}, { multiple: true }),
  ],
}
const people = ['张', '李', '王']
const stored = {
  id: '1',
  pay: 2,
  log: people.map((who, at) => ({ id: `r${at}`, who, days: 1, photos: [] })),
  total: 6,
  work: '浇筑。',
  people,
}

type Form = ReturnType<typeof openForm>
const rowOf = (form: Form, name: string) => form.tableOf(log)!.rows.find(({ values }) => values.who === name)!
const write = (name: string, valueAfter: (old: unknown) => unknown, row?: string) => (form: Form) => {
  const spot = row ? cellOf(rowOf(form, row), name)! : form.spots.get(name)!
  form.change(spot, valueAfter(spot.values[name]))
}

/** What somebody of this name can do; nobody else writes the same number. */
const actsOf = (name: string, number: number): ((form: Form) => void)[] => [
  write('pay', () => number),
  write('work', (text) => `${String(text)}\n${name}${number}。`),
  write('people', (list) => [...listOf(list), number]),
  write('people', (list) => listOf(list).filter((one) => one !== name)),
  write('days', () => number, '王'),
  write('photos', (list) => [...listOf(list), { fileId: number }], '王'),
  (form) => form.addRecords(form.tableOf(log)!, [{ who: `${name}${number}`, days: number }]),
  (form) => form.removeRow(form.tableOf(log)!, rowOf(form, name)),
]

function open(record: Values = stored, draft?: Form) {
  const form = openForm(conf, cloneJSON({ record, draft: draft?.left() }))
  // As a linked record does when the form opens.
  if (!draft) for (const name of people) write('phone', () => '139', name)(form)
  return form
}

let lastId = 100
/** The record as a server gives it back. */
const saved = (form: Form, keepsIds = true): Values => ({
  ...form.record(),
  log: (form.values.log as Values[]).map(({ cost: _, ...row }) => ({
    ...row,
    id: (keepsIds && row.id) || ++lastId,
  })),
})
const held = (form: Form) => {
  const rows = (form.values.log as Values[]).map(({ who, phone, days, photos, cost }) =>
    JSON.stringify([who, phone, days, listOf(photos), cost]),
  )
  return { ...form.record(), log: rows.sort() }
}

test.each([
  ['keeps the ids of rows', true],
  ['numbers rows anew', false],
])(
  'what two people change at once is as if one had waited for the other: a server that %s',
  (_what, keepsIds) => {
    const [mine, theirs] = [actsOf('张', 30), actsOf('李', 50)]
    const two = (acts: typeof mine, at: number) => [acts[at]!, acts[(at + 3) % acts.length]!]
    for (const at of mine.keys())
      for (const other of theirs.keys()) {
        const [form, colleague] = [open(), open()]
        for (const act of two(mine, at)) act(form)
        for (const act of two(theirs, other)) act(colleague)
        const both = open(saved(colleague, keepsIds), form)
        for (const act of two(mine, at)) act(colleague)
        expect(held(both), `${at} and ${other}`).toEqual(held(colleague))

        // Its reply gets lost, and nobody hears of a colleague.
        both.send(cloneJSON(both.record()))
        const again = open(saved(both, keepsIds), both)
        expect([held(again), again.merged!.theirs]).toEqual([held(both), []])
      }
  },
)
