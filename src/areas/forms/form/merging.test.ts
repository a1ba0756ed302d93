import { expect, test } from 'vitest'
import { cloneJSON } from '@/functions/values'
import type { FormField } from '@/utils/api/formConf'
import { listOf, type Values } from '../fields'
import { cellOf } from '../spots'
import { openForm } from '.'
import { valuesOfBoth } from './merging'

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
  if (!draft) for (const row of form.tableOf(log)!.rows) form.change(cellOf(row, 'phone')!, '139')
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

test.each([
  ['keeps the ids of rows', 3, true],
  ['keeps them, of a single row', 1, true],
  ['numbers rows anew', 3, false],
])(
  'a row that one takes out and two others correct stands once, and both hear of it: a server that %s',
  (_what, count, keepsIds) => {
    const rows = stored.log.slice(0, count)
    for (const { who } of rows) {
      const record = { ...stored, log: rows }
      const [first, second, third] = [open(record), open(record), open(record)]
      first.removeRow(first.tableOf(log)!, rowOf(first, who))
      write('days', () => 2, who)(second)
      write('photos', () => [{ fileId: 1 }], who)(third)
      const both = open(saved(first, keepsIds), second)
      const all = open(saved(both, keepsIds), third)
      expect(held(all).log.filter((row) => row.includes(who))).toEqual([
        JSON.stringify([who, '139', 2, [{ fileId: 1 }], 4]),
      ])
      expect([both, all].map(({ merged }) => merged!.returned.map(({ isGone }) => isGone))).toEqual([
        [true],
        [false],
      ])
    }
  },
)

test('a correction goes into no row that a colleague has entered beside it, or they are told', () => {
  const replace = (form: Form) => {
    form.removeRow(form.tableOf(log)!, rowOf(form, '张'))
    form.addRecords(form.tableOf(log)!, [{ who: '赵', phone: '139', days: 1, photos: [] }])
  }
  const corrected = [1, 3].map((count) => {
    const record = { ...stored, log: stored.log.slice(0, count) }
    const [form, colleague] = [open(record), open(record)]
    write('days', () => 5, '张')(form)
    replace(colleague)
    const { values, merged } = open(saved(colleague), form)
    const rows = (values.log as Values[]).filter(({ days }) => days === 5)
    return [rows.map(({ who }) => who), merged!.returned.map(({ isGone }) => isGone)]
  })
  // Of a single row, nobody can know whether it was numbered anew.
  expect(corrected).toEqual([
    [['赵'], [false]],
    [['张'], [true]],
  ])
})

test.each([
  ['both have chosen another one', ['2', '吨'], ['1', '吨'], ['3', '块'], ['2', '吨']],
  ['a colleague has chosen one without it', ['1', '吨'], ['1', ''], ['4', ''], ['4', '']],
  ['it was only looked up', ['1', '吨'], ['1', ''], ['1', ''], ['1', '吨']],
])('what is kept of a linked record is always its own: %s', (_what, own, was, is, both) => {
  const fields = [
    field('relationForm', 'what'),
    field('relationFormAttr', 'unit', {}, { relationField: 'what_qvTable_goods' }),
  ]
  const records = [own, was, is].map(([what, unit]) => ({ what, unit }))
  const [what, unit] = both
  expect(valuesOfBoth(fields, records, { clashes: [], returned: [] })).toEqual({ what, unit })
})
