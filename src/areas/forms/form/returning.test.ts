import { expect, test } from 'vitest'
import { cloneJSON } from '@/functions/values'
import type { FormField } from '@/utils/api/formConf'
import { onPhone, type Values } from '../fields'
import { openForm } from '.'
import { changedMeanwhile } from './returning'

const field = (qvKey: string, name: string, more?: object): FormField => ({
  __vModel__: name,
  __config__: { qvKey, label: name, ...more },
})
const columns = ['pay', 'days'].map((name) =>
  field('inputNumber', name, { isSubTable: true, parentVModel: 'rows' }),
)
const rows: FormField = {
  ...field('table', 'rows', { children: columns }),
  ...{ showSummary: true, summaryField: ['pay'], Summary: [{ summaryNumber: 1, summaryConnect: 'total' }] },
}
const conf = { fields: [rows, field('input', 'total'), field('input', 'note'), field('uploadImg', 'photos')] }
const photo = (fileId: string) => ({ fileId, name: fileId, url: `https://files.example/${fileId}?sign=1` })
const stored = {
  id: '1',
  rows: [
    { id: '1', pay: '800', days: '4' },
    { id: '2', pay: '400', days: '2' },
  ],
  total: '1200',
  note: '',
  photos: [photo('a')],
}
const [first, second]: Values[] = stored.rows

type Form = ReturnType<typeof openForm>
const cell = (form: Form, row: number, column: number) =>
  [...form.tableOf(rows)!.rows[row]!.spots.values()][column]!
const add = (pay: number | string) => (form: Form) => {
  form.addRow(form.tableOf(rows)!)
  form.change(cell(form, form.tableOf(rows)!.rows.length - 1, 0), pay)
}
const type = (name: string, value: unknown) => (form: Form) => form.change(form.spots.get(name)!, value)

/** What the form holds for whoever comes back to it, while the record has become another one. */
function comeBack(mine: readonly ((form: Form) => void)[], theirs: Values) {
  const form = openForm(conf, { record: structuredClone(stored) })
  for (const act of mine) act(form)
  const draft = cloneJSON(form.left())
  const record = { ...structuredClone(stored), ...theirs }
  return openForm(conf, { record, draft })
}
const held = ({ values, tableOf }: Form) => ({
  pay: tableOf(rows)!.rows.map(({ values }) => Number(values.pay)),
  days: tableOf(rows)!.rows.map(({ values }) => Number(values.days ?? 0)),
  total: Number(values.total),
  note: values.note,
})

test.each<[string, ((form: Form) => void)[], Values, ReturnType<typeof held>, string[]]>([
  [
    'nothing',
    [add(650), type('total', '1900')],
    {},
    { pay: [800, 400, 650], days: [4, 2, 0], total: 1900, note: '' },
    [],
  ],
  [
    'something else',
    [add(650), type('total', '1900')],
    { note: '现金' },
    { pay: [800, 400, 650], days: [4, 2, 0], total: 1900, note: '现金' },
    [],
  ],
  [
    'the sum and another row',
    [add(650), type('total', '1900')],
    { rows: [first, second, { pay: '300', days: '1' }], total: '1500' },
    { pay: [800, 400, 650, 300], days: [4, 2, 0, 1], total: 2150, note: '' },
    [],
  ],
  [
    'the table by the very same row',
    [add(650)],
    { rows: [first, second, { id: '3', pay: '650' }], total: '1850' },
    { pay: [800, 400, 650, 650], days: [4, 2, 0, 0], total: 2500, note: '' },
    [],
  ],
  [
    'the row that was corrected here for another one',
    [(form) => form.change(cell(form, 1, 0), 410)],
    { rows: [first, { id: '3', pay: '400', days: '1' }] },
    { pay: [410, 800, 400], days: [2, 4, 1], total: 1610, note: '' },
    [],
  ],
  [
    'something in the same table as a copied row',
    [(form) => form.copyRow(form.tableOf(rows)!, form.tableOf(rows)!.rows[1]!)],
    { rows: [{ ...first, days: '5' }, second] },
    { pay: [800, 400, 400], days: [5, 2, 2], total: 1600, note: '' },
    [],
  ],
  [
    'the same cell',
    [(form) => form.change(cell(form, 1, 0), 410)],
    { rows: [first, { ...second, pay: '450' }], total: '1250' },
    { pay: [800, 410], days: [4, 2], total: 1210, note: '' },
    ['rows 2 pay 450'],
  ],
  [
    'the same text',
    [type('note', '已付')],
    { note: '现金' },
    { pay: [800, 400], days: [4, 2], total: 1200, note: '已付' },
    ['note   现金'],
  ],
  [
    'a row that is taken out here, and one before it',
    [(form) => form.removeRow(form.tableOf(rows)!, form.tableOf(rows)!.rows[0]!)],
    { rows: [{ id: '3', pay: '100', days: '1' }, first, second], total: '1300' },
    { pay: [400, 100], days: [2, 1], total: 500, note: '' },
    [],
  ],
  [
    'the row that is taken out here',
    [(form) => form.removeRow(form.tableOf(rows)!, form.tableOf(rows)!.rows[1]!)],
    { rows: [first, { ...second, pay: '450' }], total: '1250' },
    { pay: [800], days: [4], total: 800, note: '' },
    ['rows 2  '],
  ],
])(
  'who returns to a record finds their own changes in it, and a colleague has changed %s',
  (_what, mine, theirs, both, clashes) => {
    const form = comeBack(mine, theirs)
    expect(held(form)).toEqual(both)
    expect(
      form.merged!.clashes.map(
        ({ name, row = '', column = '', value = '' }) => `${name} ${row} ${column} ${String(value)}`,
      ),
    ).toEqual(clashes)
    // Whoever comes back once more hears of nothing new.
    const again = openForm(conf, {
      record: { ...structuredClone(stored), ...theirs },
      draft: cloneJSON(form.left()),
    })
    expect([held(again), again.merged!.theirs]).toEqual([both, []])
  },
)

test('a row that arrived without a reply stands once, however the server gives it back', () => {
  const form = openForm(conf, { record: structuredClone(stored) })
  add('650.5')(form)
  form.send(cloneJSON(form.record()))
  const given = (form.values.rows as Values[]).map(({ pay, days }, at) => ({
    days: Number(days) || null,
    id: String(9000 + at),
    pay: Number(pay).toFixed(2),
  }))
  const comeBackTo = (change: Values) =>
    openForm(conf, {
      record: { ...stored, rows: given, total: 1850.5, ...change },
      draft: cloneJSON(form.left()),
    })
  const again = comeBackTo({})
  expect([held(again).pay, again.merged!.theirs]).toEqual([[800, 400, 650.5], []])
  // Nor does it stand twice when a colleague has written into the same table since.
  const corrected = [{ ...given[0], pay: 900 }, ...given.slice(1)]
  expect(held(comeBackTo({ rows: corrected, total: 1950.5 })).pay).toEqual([900, 400, 650.5])
})

test('what had arrived without a reply can be taken back, though a colleague has changed something else', () => {
  const form = openForm(conf, { record: structuredClone(stored) })
  for (const act of [type('note', '转账'), add(650)]) act(form)
  form.send(cloneJSON(form.record()))
  const record = { ...cloneJSON(form.record()), photos: [photo('b')] }
  type('note', '')(form)
  form.removeRow(form.tableOf(rows)!, form.tableOf(rows)!.rows[2]!)
  const again = openForm(conf, { record, draft: cloneJSON(form.left()) })
  expect(held(again)).toEqual({ pay: [800, 400], days: [4, 2], total: 1200, note: '' })
})

test('what a colleague has corrected after it had arrived without a reply stays corrected', () => {
  const form = openForm(conf, { record: structuredClone(stored) })
  for (const act of [type('note', '转账'), add(650), add(300)]) act(form)
  form.send(cloneJSON(form.record()))
  const [third, fourth] = (form.values.rows as Values[]).slice(2)
  const theirs = { rows: [first, second, { ...third, id: '3' }, { ...fourth, id: '4', days: '2' }] }
  const record = { ...stored, ...theirs, note: '现金', total: '2150' }
  const again = openForm(conf, { record, draft: cloneJSON(form.left()) })
  expect([held(again), again.merged!.clashes]).toEqual([
    { pay: [800, 400, 650, 300], days: [4, 2, 0, 2], total: 2150, note: '现金' },
    [],
  ])
})

test.each<[string, string, string, string, string, string?]>([
  ['added something', '浇筑。', '浇筑。绑扎。', '浇筑。停机。', '浇筑。停机。\n绑扎。'],
  ['written into an empty field', '', '绑扎。', '停机。', '停机。\n绑扎。'],
  ['begun another clause', '浇筑', '浇筑，绑扎', '浇筑，停机', '浇筑，停机\n绑扎'],
  ['gone on within the same sentence', '无', '无异常', '无人受伤', '无异常', '无人受伤'],
  [
    'added to what arrived without a reply',
    '浇筑。',
    '浇筑。绑扎。',
    '浇筑。绑扎。停机。',
    '浇筑。绑扎。停机。',
  ],
  ['changed what stood there', '浇筑。', '浇筑。绑扎。', '停机。', '浇筑。绑扎。', '停机。'],
])(
  'a long text keeps the words of both, or tells of them, where a colleague has %s',
  (_what, before, mine, theirs, both, clash) => {
    const fields = [field('textarea', 'work')]
    const form = openForm({ fields }, { record: { id: '1', work: before } })
    form.change(form.spots.get('work')!, mine)
    form.send(cloneJSON(form.record()))
    const again = openForm({ fields }, { record: { id: '1', work: theirs }, draft: cloneJSON(form.left()) })
    expect(again.values.work).toBe(both)
    expect(again.merged!.clashes).toEqual(clash ? [{ name: 'work', value: clash }] : [])
  },
)

test('what a colleague has filled in counts, though somebody here had done without that field', () => {
  const fields = [field('switch', 'faulty'), field('textarea', 'fault', { noShow: true })]
  const form = openForm({ fields }, { record: { id: '1', faulty: 0, fault: '' } })
  form.setShowOrHide('fault', true)
  form.change(form.spots.get('fault')!, '积水')
  form.setShowOrHide('fault', false)
  const record = { id: '1', faulty: 1, fault: '护栏缺失' }
  const again = openForm({ fields }, { record, seen: { fault: true }, draft: cloneJSON(form.left()) })
  expect(again.record()).toMatchObject(record)
  expect(again.fields.map(onPhone)).toEqual([true, true])
})

test.each<[string, Values, Values | undefined, string[]]>([
  ['a colleague has written', { note: '现金' }, undefined, ['note']],
  ['was written here, though its reply was lost', { note: '现金' }, { note: '现金' }, []],
  [
    'is only signed anew',
    { photos: [{ ...photo('a'), url: 'https://files.example/a?sign=2' }] },
    undefined,
    [],
  ],
])('what %s', (_what, change, sent, names) => {
  const changed = changedMeanwhile(conf.fields, stored, { ...stored, ...change }, sent)
  expect(changed.map(({ __vModel__ }) => __vModel__)).toEqual(names)
})
