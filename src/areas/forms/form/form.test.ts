import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { locate } from '@/components/Qv/Location/locate'
import { cloneJSON } from '@/functions/values'
import { isCalledOff, NoReply } from '@/platform/network'
import { inPage } from '@/platform/pages/testPage'
import type { FieldConfig, FormField } from '@/utils/api/formConf'
import { getDataChange, getDataInterfaceRes, type Row } from '@/utils/api/forms'
import { request } from '@/utils/request'
import { openForm, type FormStart } from '.'
import { onPhone, withinOf } from '../fields'
import '../scripts/evaluator'
import { joinScripts } from '../scripts/formScripts'
import { cellOf, type Table } from '../spots'
import { totalsOf } from '../totals'

vi.mock('@/utils/api/forms')
vi.mock('@/components/Qv/Location/locate')
vi.mock('@/utils/request')

const reply = <T>(data: T) => ({ code: 200, msg: '', data })
const [changed, interfaces] = [vi.mocked(getDataChange), vi.mocked(getDataInterfaceRes)]

beforeEach(() => {
  setActivePinia(createPinia())
  vi.resetAllMocks()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  interfaces.mockImplementation(async (url, { paramList }) =>
    reply([{ id: 1, fullName: `${url} ${paramList.map(({ defaultValue }) => defaultValue).join()}` }]),
  )
})

type Settings = Partial<Omit<FormField, '__config__'>> & { config?: Partial<FieldConfig> }

const field = (qvKey: string, name?: string, { config, ...settings }: Settings = {}): FormField => ({
  __vModel__: name,
  __config__: { qvKey, label: name, showLabel: true, ...config },
  ...settings,
})
const table = (name: string, columns: FormField[], settings: Settings = {}) => {
  for (const column of columns) Object.assign(column.__config__, { isSubTable: true, parentVModel: name })
  return field('table', name, { ...settings, config: { children: columns, ...settings.config } })
}
const dependent = (name: string, source: string, settings: Settings = {}) =>
  field('select', name, {
    ...settings,
    config: {
      dataType: 'dynamic',
      propsUrl: name,
      templateJson: [{ sourceType: 1, relationField: source }],
    },
  })
const formula = (name: string, ...expression: (string | { __vModel__: string })[]) =>
  field('calculate', name, { expression, precision: 2 })
const ref = (name: string) => ({ __vModel__: name })
const auto = (name: string) => field('location', name, { autoLocation: true })
const place = (fullAddress: string) => JSON.stringify({ fullAddress })

function open(fields: FormField[], start?: FormStart) {
  const form = openForm({ fields }, start)
  const spot = (name: string) => {
    const [owner, row, column] = name.split('.')
    if (column) return cellOf(form.tableOf(field('table', owner))!.rows[Number(row)]!, column)!
    return [...form.spots.values()].find((one) => one.name === name)!
  }
  return {
    ...form,
    spot,
    type: (name: string, value: unknown, picked?: unknown) => form.change(spot(name), value, picked),
    mistakes: () =>
      form.rules.value.filter(([, holds]) => !holds).map(([, , message, toast]) => toast ?? message),
  }
}

test('a change empties what depends on it, and what depends on that, and asks for new options', async () => {
  const form = open([field('input', 'a'), dependent('b', 'a'), dependent('c', 'b'), field('input', 'd')], {
    record: { id: '7', a: 'x', b: 1, c: 1, d: 'stays' },
  })
  await flushPromises()
  expect(form.values).toMatchObject({ a: 'x', b: 1, c: 1 })
  expect(form.spot('b').field.options).toEqual([{ id: 1, fullName: 'b x' }])

  form.type('a', 'x')
  expect(form.values).toMatchObject({ a: 'x', b: 1, c: 1 })

  form.type('a', 'y')
  expect(form.values).toMatchObject({ a: 'y', b: '', c: '', d: 'stays' })
  await flushPromises()
  expect(form.spot('b').field.options).toEqual([{ id: 1, fullName: 'b y' }])
})

test('options that come late do not replace those of a newer choice', async () => {
  let answer = (_: ReturnType<typeof reply<unknown>>) => {}
  interfaces.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const form = open([field('input', 'a'), dependent('b', 'a')])
  form.type('a', 'new')
  await flushPromises()
  answer(reply([{ id: 9, fullName: 'old' }]))
  await flushPromises()
  expect(form.spot('b').field.options).toEqual([{ id: 1, fullName: 'b new' }])
})

test('within a row only its own cells are emptied, from the form the column in every row', async () => {
  const rows = [
    { id: 'r1', a: 'x', b: 1, c: 1 },
    { id: 'r2', a: 'x', b: 2, c: 2 },
  ]
  const columns = [field('input', 'a'), dependent('b', 'rows-a'), dependent('c', 'main')]
  const form = open([field('input', 'main'), table('rows', columns), table('other', [field('input', 'b')])], {
    record: { id: '7', rows, other: [{ b: 'stays' }] },
  })
  form.type('rows.1.a', 'y')
  expect(form.values.rows).toEqual([rows[0], { id: 'r2', a: 'y', b: '', c: 2 }])
  form.type('main', 'z')
  expect(form.values.rows).toMatchObject([{ b: 1, c: '' }, { c: '' }])
  expect(form.values.other).toEqual([{ b: 'stays' }])
})

test('new, linked and copied rows', () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 8, 30) })
  const columns = [
    field('input', 'name', { config: { defaultValue: '钢筋' } }),
    field('datePicker', 'day', { format: 'yyyy-MM-dd', config: { defaultCurrent: true } }),
    field('createTime', 'made'),
  ]
  const form = open([table('rows', columns)], {
    record: { id: '7', rows: [{ id: 'r1', name: 'a', made: 'then' }] },
  })
  const rows = form.tableOf(field('table', 'rows'))!
  form.addRow(rows)
  form.addRecords(rows, [{ name: 'b', code: 'B-1' }])
  form.copyRow(rows, rows.rows[0]!)
  form.removeRow(rows, rows.rows[1]!)
  form.addRow(rows)
  expect(JSON.parse(JSON.stringify(form.values.rows))).toEqual([
    { id: 'r1', name: 'a', made: 'then' },
    { name: 'b', code: 'B-1' },
    { name: 'a', made: '' },
    { name: '钢筋', day: new Date(2026, 4, 1).getTime() },
  ])
  vi.useRealTimers()
})

test('formulas follow what they name, in the form and in each row, and circles come to rest', () => {
  const form = open([
    table(
      'rows',
      [
        field('inputNumber', 'count'),
        field('inputNumber', 'price'),
        formula('sum', ref('rows.count'), '×', ref('rows.price')),
      ],
      { showSummary: true, summaryField: ['sum'], Summary: [{ summaryNumber: 1, summaryConnect: 'total' }] },
    ),
    formula('all', ref('rows.sum')),
    field('inputNumber', 'total'),
    formula('tax', ref('total'), '×', '0', '.', '1'),
    formula('egg', ref('hen'), '+', '1'),
    formula('hen', ref('egg'), '+', '1'),
  ])
  const rows = form.tableOf(field('table', 'rows'))!
  form.addRecords(rows, [
    { count: 2, price: '1.50' },
    { count: 1000, price: 1 },
  ])
  expect(form.values).toMatchObject({ all: 1003, total: 1003, tax: 100.3 })
  form.type('rows.0.count', 3)
  expect(form.values).toMatchObject({ rows: [{ sum: 4.5 }, { sum: 1000 }], all: 1004.5, total: 1004.5 })
  rows.rows.slice().forEach((row) => form.removeRow(rows, row))
  expect(form.values).toMatchObject({ all: 0, total: 0 })
})

test('a form opens as it was left, with what scripts had shown and required', () => {
  const fields = [field('select', 'reason'), field('textarea', 'remark', { config: { noShow: true } })]
  const left = open(fields)
  left.setShowOrHide('remark', true)
  left.setRequired('remark', true)
  const again = open(fields, { draft: { form: left.values, ruled: left.ruled } })
  expect(again.spot('remark').field.__config__).toMatchObject({ noShow: false, required: true })
  expect(again.ruled).toEqual(left.ruled)
})

test('options that did not come are asked for again', async () => {
  interfaces.mockRejectedValueOnce('没有网络')
  const form = open([field('input', 'city'), dependent('district', 'city')])
  await flushPromises()
  const { field: district } = form.spot('district')
  expect(district).toMatchObject({ loading: false, options: [] })
  district.reload?.()
  await flushPromises()
  expect(district.options).toHaveLength(1)
  expect(district.reload).toBeUndefined()
})

test('formulas that all name each other hold nobody up', () => {
  const names = ['one', 'two', 'three', 'four', 'five']
  const others = (name: string) =>
    names.filter((other) => other !== name).flatMap((other) => ['-', ref(other)])
  const form = open([
    field('inputNumber', 'start'),
    ...names.map((name) => formula(name, ref('start'), ...others(name))),
  ])
  let changes = 0
  form.onChange(() => changes++)
  form.type('start', 1)
  expect(changes).toBeLessThan(1000)
})

const supplier = (name: string, settings: Settings = {}) =>
  field('relationForm', name, { modelId: 'suppliers', relationField: 'title', ...settings })
const attribute = (name: string | undefined, showField: string, owner: string) =>
  field('relationFormAttr', name, { showField, relationField: owner })
const records: Record<string, Row> = {
  s1: { title: '青松建材', phone: '1' },
  s2: { title: '白杨租赁', phone: '2' },
}

const linked = () =>
  changed.mockImplementation(async (_, id) => reply({ id, data: JSON.stringify(records[id]) }))

test('a linked record gives its text and its columns; those that were stored with it stay', async () => {
  linked().mockRejectedValueOnce(new NoReply('unreachable'))
  const form = open(
    [supplier('who'), attribute('phone', 'phone', 'who'), attribute('title', 'title', 'who')],
    { record: { id: '7', who: 's1', phone: 'stored', title: '' } },
  )
  await flushPromises()
  expect(form.values).toMatchObject({ phone: 'stored', title: '' })
  form.spot('who').field.reload?.()
  await flushPromises()
  expect(form.spot('who').field.name).toBe('青松建材')
  expect(form.values).toMatchObject({ phone: 'stored', title: '青松建材' })

  form.type('who', 's2', { id: 's2', title: '白杨租赁' })
  // What was picked is known at once, what belongs to the earlier record is gone.
  expect([form.spot('who').field.name, form.values.phone]).toEqual(['白杨租赁', ''])
  await flushPromises()
  expect(form.values.phone).toBe('2')
  form.type('who', '')
  expect([form.spot('who').field.name, form.values.phone]).toEqual(['', ''])
})

test('what is only shown of a linked record comes and goes with it', () => {
  const box = field('card', undefined, { config: { children: [attribute(undefined, 'phone', 'who')] } })
  const form = open([supplier('who', { config: { noShow: true } }), box])
  const inSight = [true, false].map((show) => {
    form.setShowOrHide('who', show)
    return withinOf(form.fields).map(onPhone)
  })
  expect(inSight).toEqual([
    [true, true, true],
    [false, true, false],
  ])
})

test('without what belongs to its links no form goes out, unless a server refuses that', async () => {
  linked().mockRejectedValueOnce(new NoReply('timeout')).mockRejectedValueOnce(new NoReply('timeout'))
  const rows = table('rows', [supplier('who'), attribute('phone', 'phone', 'who')], {
    config: { label: '明细' },
  })
  const form = open([rows, supplier('seen'), attribute('title', 'title', 'seen')])
  form.setFormData('rows', [{ who: 's1' }])
  await flushPromises()
  expect(await form.complete()).toBe(false)
  expect(form.mistakes()).toEqual([expect.stringMatching(/^明细\(1\)who.*重试$/)])

  expect(await form.complete()).toBe(true)
  expect(form.values.rows).toEqual([{ who: 's1', phone: '1' }])
  changed.mockRejectedValueOnce('没有权限')
  form.type('seen', 's2')
  expect(await form.complete()).toBe(true)
  expect([form.spot('seen').field.failure, form.mistakes()]).toEqual(['没有权限', []])
})

test('a picked record fills other fields, in a row only those of the row', () => {
  const bring = (sourceValue: string) => ({
    config: { transferList: [{ sourceValue, targetField: 'phone' }] },
  })
  const form = open(
    [
      supplier('who', bring('phone')),
      field('input', 'phone'),
      table('rows', [supplier('who', bring('rows-phone')), field('input', 'phone')]),
    ],
    { record: { id: '7', rows: [{}, { phone: 'stays' }] } },
  )
  changed.mockRejectedValue('offline')
  form.type('rows.0.who', 's1', records.s1)
  form.type('who', 's2', records.s2)
  expect(form.values).toMatchObject({ phone: '2', rows: [{ phone: '1' }, { phone: 'stays' }] })
})

test('what is seen is checked, also in a closed pane, and nothing else', () => {
  const required = { config: { required: true } }
  const form = open([
    field('tab', undefined, {
      config: {
        children: [field('pane', undefined, { config: { children: [field('input', 'inPane', required)] } })],
      },
    }),
    field('card', undefined, {
      config: { noShow: true, children: [field('input', 'inHiddenCard', required)] },
    }),
    field('input', 'onDesk', { config: { required: true, visibility: ['pc'] } }),
    table('rows', [field('input', '金额', required)], { config: { label: '明细' } }),
    field('input', 'later'),
  ])
  form.addRow(form.tableOf(field('table', 'rows'))!)
  expect(form.mistakes()).toEqual(['inPane不能为空', '明细(1)金额不能为空'])
  form.setRequired('later', true)
  form.setShowOrHide('rows', false)
  form.type('inPane', 0)
  expect(form.mistakes()).toEqual(['later不能为空'])
})

test('what nobody can fill in holds no record back, and a table that is required needs a row', () => {
  const required = { config: { required: true } }
  const add = { footerBtnsList: [{ value: 'add', label: '添加', show: true }] }
  const fields = [
    field('billRule', 'number', required),
    field('input', 'fixed', { ...required, disabled: true }),
    attribute('phone', 'phone', 'who'),
    // There is none in a row.
    table('rows', [field('colorPicker', 'colour', required)], { ...required, ...add }),
    table('read', [field('input', 'a')], required),
  ]
  const form = open(fields)
  expect(form.mistakes()).toEqual(['rows不能为空'])
  form.addRow(form.tableOf(field('table', 'rows'))!)
  expect(form.mistakes()).toEqual([])
})

test('scripts that name no row mean the one that somebody touched last, at first the first one', async () => {
  changed.mockImplementation(async (_, id) => reply({ id, data: JSON.stringify(records[id]) }))
  const columns = [supplier('who'), attribute('phone', 'phone', 'who'), field('input', 'note')]
  const form = open([table('rows', columns)], { record: { id: '7', rows: [{}, {}, { who: 's1' }] } })
  await flushPromises()
  form.setFormData('rows.note', 'first')
  form.type('rows.1.who', '')
  form.setFormData('rows.note', 'touched')
  expect((form.values.rows as Row[]).map(({ note }) => note)).toEqual(['first', 'touched', undefined])
})

test('what the person may not see stays hidden, and counts: sums have all decimals of their columns', () => {
  const columns = [
    field('inputNumber', 'tons'),
    field('inputNumber', 'price'),
    field('calculate', 'cost', { expression: [ref('rows.tons'), '×', ref('rows.price')], precision: 3 }),
  ]
  const rows = table('rows', columns, {
    ...{ showSummary: true, summaryField: ['tons', 'cost'] },
    Summary: [{ summaryNumber: 1, summaryConnect: 'total' }],
  })
  const linked = [supplier('who'), attribute(undefined, 'phone', 'who')]
  const form = open([rows, field('inputNumber', 'total'), ...linked], {
    record: { id: '7', rows: [{ tons: 2, price: 1.193, cost: 2.386 }], total: 2.386 },
    maySee: (name) => ['rows', 'rows-tons'].includes(name),
  })
  form.setShowOrHide('total', true)
  form.type('rows.0.tons', '3.125')
  const own = form.tableOf(rows)!
  expect([...form.fields, ...own.columns].filter(onPhone).map(({ __vModel__ }) => __vModel__)).toEqual([
    'rows',
    'tons',
  ])
  expect(totalsOf(own.field, form.values.rows as Row[])).toEqual([{ label: 'tons', text: '3.125' }])
  expect(form.values).toMatchObject({ rows: [{ price: 1.193, cost: 3.728 }], total: 3.728 })
})

const scripted = (text: string, settings: Settings = {}) => ({ ...settings, on: { change: text } })

async function withScripts(fields: FormField[], funcs = {}, start?: FormStart) {
  const form = open(fields, start)
  const scripts = await joinScripts(form, { fields, funcs }, inPage().page)
  return { ...form, scripts }
}
const onLoad = '({ formData }) => { formData.ready = true }'

test('scripts change fields as people would, and their own field last', async () => {
  const form = await withScripts(
    [
      field(
        'input',
        'a',
        scripted("({ setFormData, data }) => { setFormData('b', data + '!'); nothing.there }"),
      ),
      field('input', 'b'),
      dependent('c', 'b'),
      field(
        'input',
        'small',
        scripted("({ setFormData, data }) => setFormData('small', data.toLowerCase())"),
      ),
      field(
        'inputNumber',
        'most',
        scripted("({ formData, setFormData, data }) => { if (data > 5) setFormData('most', formData.most) }"),
      ),
      table('rows', [
        field(
          'input',
          'x',
          scripted('({ setFormData, data, rowIndex }) => setFormData(`rows[${rowIndex}].y`, data)'),
        ),
        field('input', 'y'),
      ]),
    ],
    { onLoad },
    { record: { id: '7', c: 1, most: 3, rows: [{}, {}] } },
  )
  form.type('a', 'x')
  expect(form.values).toMatchObject({ a: 'x', b: 'x!', c: '' })
  form.type('small', 'ABC')
  expect(form.values.small).toBe('abc')
  form.type('most', 9)
  await flushPromises()
  expect(form.values.most).toBe(3)
  form.type('rows.1.x', 'here')
  expect(form.values.rows).toEqual([{}, { x: 'here', y: 'here' }])
})

test('a pattern is read between its slashes', async () => {
  const regList = [{ pattern: '/^\\d{3}$/i', message: '请输入三位数字' }]
  const form = await withScripts([field('input', 'code', { config: { regList } })], { onLoad })
  expect(form.mistakes()).toEqual([])
  form.type('code', '12')
  expect(form.mistakes()).toEqual(['请输入三位数字'])
  form.type('code', '123')
  expect(form.mistakes()).toEqual([])
})

test.each([
  ['lets it go on', '({ formData }) => { formData.a = 1 }', true],
  ['has agreed', '() => Promise.resolve()', true],
  ['refuses', '() => Promise.reject("库存不足")', false],
  ['fails itself', '() => { throw 1 }', true],
  ['gets no answer', "({ onlineUtils }) => onlineUtils.request('/a')", '网络太慢'],
  [
    'forgets that there may be no answer',
    "({ onlineUtils }) => new Promise((resolve) => { onlineUtils.request('/a').then(resolve) })",
    '网络太慢',
  ],
  [
    'says so itself when there is no answer',
    `({ onlineUtils }) => onlineUtils.request('/a').catch(() => {
      onlineUtils.toast('仓库没有回应')
      return Promise.reject()
    })`,
    false,
  ],
])('a submission whose script %s', async (_what, beforeSubmit, goesOn) => {
  vi.mocked(request).mockRejectedValue('网络太慢')
  const { scripts } = await withScripts([], { onLoad, beforeSubmit })
  const outcome = await scripts.beforeSubmit().then(
    () => true,
    (reason) => !isCalledOff(reason) && reason,
  )
  expect(outcome).toBe(goesOn)
})

test('a form that is sent at once has the place of the phone, and what its scripts still ask for', async () => {
  let answer = (_: unknown) => {}
  const late = () => new Promise((resolve) => (answer = resolve))
  const change = `({ data, formData, onlineUtils }) => {
    onlineUtils.request('/a').then(() => (formData.people = data + '的人'))
  }`
  const open = () => withScripts([field('input', 'team', { on: { change } }), auto('gate')])
  const sent = async (form: Awaited<ReturnType<typeof open>>) => {
    const outcome = form.scripts.complete().catch(String)
    await flushPromises()
    answer({ code: 200 })
    await flushPromises()
    return Promise.race([outcome, 'waits'])
  }
  vi.mocked(locate).mockResolvedValueOnce(place('here'))
  vi.mocked(request).mockImplementationOnce(late as typeof request)
  const form = await open()
  form.type('team', '木工')
  expect(await sent(form)).toBe(true)
  expect(form.values).toMatchObject({ gate: place('here'), people: '木工的人' })

  // What got lost is told once.
  vi.mocked(request).mockRejectedValue(new NoReply('timeout', true))
  vi.mocked(locate).mockRejectedValue('没有定位权限')
  const lost = await open()
  lost.type('team', '瓦工')
  expect([await sent(lost), await sent(lost)]).toEqual([expect.stringMatching('没有加载出来'), true])
})

test('`onLoad` writes over nothing that people have typed or a draft has brought, however late it is', async () => {
  let answer = (_: unknown) => {}
  vi.mocked(request).mockReturnValue(new Promise((resolve) => (answer = resolve as typeof answer)))
  const fields = [
    ...['typed', 'emptied', 'left'].map((name) => field('input', name)),
    field('input', 'hidden'),
    table('tools', [field('input', 'name'), field('input', 'place')]),
  ]
  const funcs = {
    onLoad: `({ formData, setFormData, setShowOrHide, onlineUtils }) => {
      setFormData('tools', [{ name: '安全带' }, { name: '绳' }])
      setShowOrHide('hidden', false)
      onlineUtils.request('/a').then(() => {
        for (const name of ['typed', 'emptied', 'left']) setFormData(name, 'first')
        for (const tool of formData.tools) Object.assign(tool, { name: '安全帽', place: '库房' })
        setFormData('tools', [{ name: '手套' }])
      })
    }`,
  }
  const form = await withScripts(fields, funcs)
  form.type('typed', 'mine')
  form.type('emptied', 'x')
  form.type('emptied', '')
  form.type('tools.0.name', '角磨机')
  form.setShowOrHide('hidden', true)
  const draft = cloneJSON(form.left())
  answer({ code: 200 })
  await flushPromises()
  const tools = [
    { name: '角磨机', place: '库房' },
    { name: '安全帽', place: '库房' },
  ]
  expect(form.values).toMatchObject({ typed: 'mine', emptied: '', left: 'first', tools })

  const again = await withScripts(fields, funcs, { draft })
  await flushPromises()
  expect(again.values).toMatchObject({ typed: 'mine', emptied: '', left: 'first' })
  expect(again.values.tools).toMatchObject([{ name: '角磨机' }, { name: '绳' }])
  expect(again.spot('hidden').field.__config__.noShow).toBe(false)
})

test('a script goes on with the rows that it holds, whatever changes meanwhile', async () => {
  let answer = (_: unknown) => {}
  vi.mocked(request).mockReturnValue(new Promise((resolve) => (answer = resolve as typeof answer)))
  const columns = [
    field('inputNumber', 'days'),
    field('inputNumber', 'price'),
    formula('cost', ref('rows.days'), '×', ref('rows.price')),
    field('button', 'all'),
  ]
  const form = await withScripts(
    [
      table('rows', columns),
      field('inputNumber', 'money'),
      field(
        'input',
        'each',
        scripted(`({ formData, setFormData }) => {
          formData.rows.push({ days: 3 })
          let sum = 0
          formData.rows.forEach((row) => {
            row.price = 500
            sum += row.price * row.days
            setFormData('money', sum)
          })
        }`),
      ),
      field(
        'input',
        'late',
        scripted(`({ formData, onlineUtils }) => {
          const row = formData.rows[1]
          onlineUtils.request('/a').then(() => { row.price = 900 })
        }`),
      ),
    ],
    { onLoad },
    { record: { id: '7', rows: [{ days: 1 }, { days: 2 }] } },
  )
  form.type('each', 'x')
  expect(form.values).toMatchObject({ money: 3000, rows: [{ cost: 500 }, { cost: 1000 }, { cost: 1500 }] })
  form.type('late', 'x')
  const rows = form.tableOf(field('table', 'rows'))!
  form.removeRow(rows, rows.rows[0]!)
  form.type('rows.0.days', 10)
  answer({ code: 200 })
  await flushPromises()
  expect(form.values.rows).toMatchObject([{ days: 10, cost: 9000 }, { cost: 1500 }])
})

test.each<[string, (record: Row) => FormStart]>([
  ['is corrected', (record) => ({ record: { id: '7', ...record } })],
  ['is back after the phone closed the app', (form) => ({ draft: { form } })],
])(
  'what was agreed on or rounded off stays when a form %s, until what it is made of changes',
  (_how, begin) => {
    const columns = [
      field('inputNumber', 'price'),
      field('inputNumber', 'count'),
      formula('amount', ref('rows.price'), '×', ref('rows.count')),
    ]
    const rows = table('rows', columns, {
      showSummary: true,
      summaryField: ['amount'],
      Summary: [{ summaryNumber: 1, summaryConnect: 'total' }],
    })
    const stored = {
      rows: [{ price: 12.5, count: 3, amount: '37.50' }],
      total: '37.00',
      payment: 1,
      note: '',
    }
    const fields = [rows, field('input', 'total'), dependent('payment', 'total'), field('input', 'note')]
    const form = open(fields, begin(structuredClone(stored)))
    form.type('note', 'typed')
    form.type('rows.0.count', 3)
    form.addRow(form.tableOf(field('table', 'rows'))!)
    expect(form.values).toMatchObject({ ...stored, note: 'typed', rows: [stored.rows[0], {}] })
    form.type('rows.0.count', 4)
    expect(form.values).toMatchObject({ total: 50, payment: '' })
  },
)

test('scripts change the rows of a table, and typing goes on in those that stay', async () => {
  const form = await withScripts(
    [
      table('rows', [
        field('input', 'x', scripted("({ formData, rowIndex }) => { formData.rows[rowIndex].y = '!' }")),
        field('input', 'y'),
        field('uploadImg', 'photos'),
      ]),
    ],
    { onLoad },
    { record: { id: '7', rows: [{ photos: ['a'] }, {}] } },
  )
  const [row] = form.tableOf(field('table', 'rows'))!.rows
  form.type('rows.0.x', 'typed')
  form.type('rows.0.photos', ['a', 'b'])
  expect(form.values.rows).toEqual([{ x: 'typed', y: '!', photos: ['a', 'b'] }, {}])
  form.setFormData('rows', [{ x: 'first' }, {}, { x: 'new' }])
  expect(form.tableOf(field('table', 'rows'))!.rows[0]).toBe(row)
  expect(form.values.rows).toHaveLength(3)
})

test('a row that a script fills anew holds what it wrote, with the linked record and the formulas of that', async () => {
  changed.mockImplementation(async (_, id) => reply({ id, data: JSON.stringify(records[id]) }))
  const columns = [
    supplier('who'),
    attribute('phone', 'phone', 'who'),
    attribute('', 'title', 'who'),
    attribute(undefined, 'phone', 'who'),
    field('inputNumber', 'count'),
    formula('double', ref('rows.count'), '×', '2'),
    formula('share', ref('loss'), '×', '1'),
  ]
  const form = open([field('inputNumber', 'loss'), table('rows', columns)], {
    record: {
      id: '7',
      loss: 5,
      rows: [{ id: 'r1', who: 's1', phone: '1', count: 12, double: 24, note: 'old' }],
    },
  })
  await flushPromises()
  const row = form.tableOf(field('table', 'rows'))!.rows[0]!
  form.setFormData('rows', [{ who: 's2', count: 3 }, { who: 's1' }])
  // Nothing of the earlier record stays beside the new one, also if that never comes.
  expect([form.spot('rows.0.who').field.name, form.spot('rows.0.phone').values.phone]).toEqual([
    '',
    undefined,
  ])
  await flushPromises()
  const written = [
    { who: 's2', count: 3, phone: '2', double: 6, share: 5 },
    { who: 's1', phone: '1', double: 0, share: 5 },
  ]
  expect(form.values.rows).toEqual(written)
  form.setFormData('rows', [{ who: 's2', count: 3 }, { who: 's1' }])
  expect(form.values.rows).toEqual(written)
  expect(form.tableOf(field('table', 'rows'))!.rows[0]).toBe(row)
  const shown = [...row.spots.values()].map(({ values, name }) => values[name])
  expect([form.spot('rows.0.who').field.name, ...shown.slice(2, 4)]).toEqual(['白杨租赁', '白杨租赁', '2'])
})

test('a new record and its rows hold what untouched controls show; an old one stays as it is', () => {
  const fields = [
    field('switch', 'on'),
    field('slider', 'much', { min: 5 }),
    table('rows', [field('switch', 'on'), field('input', 'name')]),
  ]
  const form = open(fields)
  const rows = form.tableOf(field('table', 'rows'))!
  form.addRow(rows)
  form.addRecords(rows, [{ name: '砂' }])
  expect(form.values).toMatchObject({ on: 0, much: 5, rows: [{ on: 0 }, { on: 0, name: '砂' }] })
  form.setFormData(
    'rows',
    ['石', '砂', '水'].map((name) => ({ name })),
  )
  expect(form.values.rows).toMatchObject([{ on: 0 }, { on: 0 }, { on: 0, name: '水' }])
  expect(open(fields, { record: { id: '7', on: '' } }).values).toMatchObject({ on: '', much: undefined })
})

test('"now" is when somebody chooses a time, not when the form was opened', () => {
  vi.useFakeTimers({ now: 1000 })
  const form = open([field('datePicker', 'at', { config: { endTimeRule: true, endTimeType: 3 } })])
  vi.setSystemTime(2_700_000)
  expect(form.spot('at').field.limits?.().endTime).toBe(2_700_000)
  vi.useRealTimers()
})

test('the place of the phone fills empty fields of a new record, unless somebody was faster', async () => {
  vi.mocked(locate).mockResolvedValue(place('here'))
  const form = open([auto('empty'), auto('stored'), auto('chosen')], {
    record: { stored: place('there') },
  })
  open([auto('corrected')], { record: { id: '7' } })
  form.type('chosen', place('elsewhere'))
  await flushPromises()
  expect(form.values).toMatchObject({
    empty: place('here'),
    stored: place('there'),
    chosen: place('elsewhere'),
  })
  expect(locate).toHaveBeenCalledTimes(2)

  vi.mocked(locate).mockRejectedValue('没有定位权限')
  const failed = open([auto('empty')])
  await expect(failed.complete()).rejects.toContain('定位失败')
  expect(failed.spot('empty').field.failure).toContain('定位失败')
  expect(await failed.complete()).toBe(true)
})

const concealed = { config: { noShow: true } }
const optional = ['advance', 'reason', 'fee', 'parts']
const purchase = [
  field('inputNumber', 'total', {
    on: {
      blur: `(form) => ${JSON.stringify(optional)}.forEach((name) => form.setShowOrHide(name, form.data))`,
    },
  }),
  field('inputNumber', 'advance', concealed),
  field('textarea', 'reason', concealed),
  field('calculate', 'fee', { expression: [ref('total'), '×', '2'], ...concealed }),
  table('parts', [field('inputNumber', 'price')], {
    ...{ ...concealed, showSummary: true, summaryField: ['price'] },
    Summary: [{ summaryNumber: 1, summaryConnect: 'sum' }],
  }),
  field('inputNumber', 'sum'),
  formula('rest', ref('total'), '-', ref('advance'), '-', ref('sum')),
]
const filled = {
  ...{ total: 100, advance: 20, reason: '备料', fee: 200 },
  ...{ parts: [{ price: 5 }], sum: 5, rest: 75 },
}
const setOut = (form: ReturnType<typeof open>, isShown: boolean) => {
  form.type('total', 100)
  for (const name of optional) form.setShowOrHide(name, isShown)
}

test.each<[string, FormStart]>([
  ['a new record', {}],
  [
    'a stored one',
    { record: { id: '7', ...filled }, seen: Object.fromEntries(optional.map((name) => [name, true])) },
  ],
])('what somebody took back goes out of %s as a new form has it, until it comes back', (_what, start) => {
  const form = open(purchase, start)
  setOut(form, true)
  form.type('advance', 20)
  form.type('reason', '备料')
  const parts = form.tableOf(field('table', 'parts'))!
  if (!parts.rows.length) form.addRow(parts)
  form.type('parts.0.price', 5)
  expect(form.record()).toMatchObject(filled)

  setOut(form, false)
  const without = { total: 100, advance: '', reason: '', fee: 0, parts: [], sum: 0, rest: 100 }
  const draft = cloneJSON(form.left())
  for (const later of [form, open(purchase, { ...start, draft })]) {
    expect(later.record()).toMatchObject(without)
    setOut(later, true)
    expect(later.record()).toMatchObject(filled)
  }
})

const [show, hide, write] = [
  (form: ReturnType<typeof open>) => form.setShowOrHide('reason', true),
  (form: ReturnType<typeof open>) => form.setShowOrHide('reason', false),
  (form: ReturnType<typeof open>) => form.setFormData('reason', '自动'),
]
const type = (form: ReturnType<typeof open>) => form.type('reason', '备料')
test.each([
  ['before it was shown', [write, show, type, hide]],
  ['as it is hidden again', [show, type, write, hide]],
  ['after that', [show, type, hide, write]],
])('what a script writes into a field that nobody sees goes out: %s', (_when, acts) => {
  const form = open(purchase)
  for (const act of acts) act(form)
  expect(form.record().reason).toBe('自动')
})

test('a hidden total follows its rows, also after a choice had brought it up for a moment', () => {
  const sums = {
    showSummary: true,
    summaryField: ['price'],
    Summary: [{ summaryNumber: 1, summaryConnect: 'sum' }],
  }
  const rows = table('rows', [field('inputNumber', 'price')], sums)
  const form = open([rows, field('inputNumber', 'sum', concealed), formula('tax', ref('sum'), '×', '2')])
  form.addRow(form.tableOf(rows)!)
  form.type('rows.0.price', 7)
  form.setShowOrHide('sum', true)
  form.setShowOrHide('sum', false)
  form.type('rows.0.price', 12)
  expect(form.record()).toMatchObject({ sum: 12, tax: 24 })
})

test('rows that somebody took, copied or removed count as filled in', () => {
  const lists = () => open([table('list', [field('input', 'name')])], { record: { list: [{ name: '砂' }] } })
  const acts: ((form: ReturnType<typeof lists>, rows: Table) => void)[] = [
    (form, rows) => form.addRecords(rows, [{ name: '石' }]),
    (form, rows) => form.copyRow(rows, rows.rows[0]!),
    (form, rows) => form.removeRow(rows, rows.rows[0]!),
  ]
  for (const act of acts) {
    const form = lists()
    expect(form.typed()).toEqual([])
    act(form, form.tableOf(field('table', 'list'))!)
    expect(form.typed()).toEqual(['list'])
  }
})
