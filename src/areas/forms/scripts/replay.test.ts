import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { toast } from '@/platform/feedback'
import { inPage } from '@/platform/pages/testPage'
import { thingOf } from '@/platform/resting'
import { useBaseStore } from '@/store/modules/base'
import type { FormConf } from '@/utils/api/formConf'
import { request } from '@/utils/request'
import { asSeen, onPhone, scriptsOf } from '../fields'
import { openForm } from '../form'
import { fieldsToRead } from '../shown'
// It is big, and comes late otherwise.
import './evaluator'
import { joinScripts } from './formScripts'
import { replay } from './replay'

vi.mock('@/utils/request')
vi.mock('@/platform/feedback', { spy: true })
vi.spyOn(console, 'warn').mockImplementation(() => {})

const fields: FormConf['fields'] = [
  {
    __vModel__: 'way',
    __config__: { qvKey: 'radio', defaultValue: 1 },
    options: ['预付', '货到付款', '月结'].map((fullName, at) => ({ id: at + 1, fullName })),
    on: {
      change: `({ data, formData, setFormData, setShowOrHide, onlineUtils }) => {
        formData.days = 0
        setFormData('share', 0)
        onlineUtils.toast('已选择')
        onlineUtils.request('/a').then(() => setShowOrHide('share', true))
        setShowOrHide('share', data.id === 1)
        setShowOrHide('days', data.id === 3 && formData.urgent === 1)
      }`,
    },
  },
  { __vModel__: 'urgent', __config__: { qvKey: 'switch', defaultValue: 1 } },
  { __vModel__: 'share', __config__: { qvKey: 'inputNumber' } },
  { __vModel__: 'days', __config__: { qvKey: 'inputNumber', noShow: true, defaultValue: 30 } },
]

/** What people see who read a record, and who correct it. */
async function seen(conf: FormConf, record: object) {
  const values = { id: '7', ...record }
  const read = fieldsToRead(asSeen(conf, await replay(conf, values, true)), { ...values })
  const form = openForm(conf, { record: values, seen: await replay(conf, values) })
  await joinScripts(form, conf, inPage().page)
  expect(form.values).toMatchObject(record)
  return [read, form.fields].map((fields) =>
    fields.flatMap((field) => (onPhone(field) ? (field.__vModel__ ?? []) : [])),
  )
}

test.each([
  ['what a choice had brought up', { way: 3, urgent: 1, share: '', days: 30 }, ['days']],
  ['the same in words', { way: '月结', urgent: '是', share: '', days: 30 }, ['days']],
  ['nothing that it had not', { way: 2, urgent: 1, share: '', days: 30 }, []],
  ['what the design shows, where nobody chose', { way: 1, urgent: 1, share: '', days: 30 }, ['share']],
  ['all that is filled in', { way: 2, urgent: 1, share: 20, days: 45 }, ['share', 'days']],
])('the scripts of a design tell once more, and do nothing else: %s', async (_what, record, names) => {
  const inSight = ['way', 'urgent', ...names]
  expect(await seen({ fields }, record)).toEqual([inSight, inSight])
  expect([vi.mocked(request).mock.calls, vi.mocked(toast).mock.calls]).toEqual([[], []])
})

const floors = ['1', '0'].map((fullName, id) => ({ id, fullName }))
test.each([
  ['radio', 1, '0', floors[1]],
  ['datePicker', new Date(2027, 0, 5, 19, 30).getTime(), '2027-01-05 19:30'],
  ['timePicker', '19:30', '19:30'],
  ['autoComplete', '东门', '东门'],
  ['uploadImg', [{ fileId: 'a' }], [{ fileId: 'a' }]],
])(
  'a script of %s hears what it heard when somebody filled it in',
  async (qvKey, value, words, told: unknown = value) => {
    const change = `({ data, setShowOrHide }) =>
    setShowOrHide('light', JSON.stringify(data) === '${JSON.stringify(told)}')`
    const light = { __vModel__: 'light', __config__: { qvKey: 'switch', noShow: true } }
    const conf = {
      fields: [{ __vModel__: 'at', __config__: { qvKey }, on: { change }, options: floors }, light],
    }
    for (const inWords of [false, true])
      expect(await replay(conf, { at: inWords ? words : value, light: 0 }, inWords)).toEqual({ light: true })
  },
)

/** The form works out two amounts that the design hides: a formula, and the total of a table. */
const tell = (show: string) => `for (const name of ['tax', 'total']) setShowOrHide(name, ${show})`
const asking = (then: string) => `onlineUtils.request('/a').then(() => { ${then} })`
function withAmounts(qvKey: string, act = tell('!!data')): FormConf {
  const script = `({ data, setShowOrHide, onlineUtils }) => { ${act} }`
  const at = { __vModel__: 'at', on: { change: script, click: script } }
  const column = { ...at, __config__: { qvKey, isSubTable: true, parentVModel: 'rows' } }
  const sum = { showSummary: true, Summary: [{ summaryNumber: 1, summaryConnect: 'total' }] }
  return {
    fields: [
      { ...at, __config__: { qvKey } },
      { __vModel__: 'rows', __config__: { qvKey: 'table', children: [column] }, ...sum },
      { __vModel__: 'tax', __config__: { qvKey: 'calculate', noShow: true } },
      { __vModel__: 'total', __config__: { qvKey: 'inputNumber', noShow: true } },
    ],
  }
}
const amounts = { rows: [], tax: 900, total: 7 }

test.each<[what: string, isSeen: boolean, qvKey: string, record: object, act?: string]>([
  ['a choice had brought them up', true, 'switch', { at: 1 }],
  ['it was left as it began', false, 'switch', { at: 0, rows: [{ at: 0 }] }],
  ['another choice was made', false, 'switch', { at: 1 }, tell('data === 2')],
  ['a script was told more of a person than the record holds', true, 'userSelect', { at: '5' }],
  ['a row may have brought them up', true, 'switch', { at: 0, rows: [{ at: 1 }] }],
  ['a button may have been tapped', true, 'button', {}],
  ['a server may have said so', true, 'switch', { at: 1 }, asking(tell('true'))],
  ['a server was asked for something else', false, 'switch', { at: 1 }, `${tell('false')}; ${asking('')}`],
  ['a script failed', true, 'switch', { at: 1 }, tell('data.name.length')],
])(
  'what a form works out is in sight where somebody had brought it up, or nobody can know: %s',
  async (_what, isSeen, qvKey, record, act) => {
    const inSight = ['at', 'rows', ...(isSeen ? ['tax', 'total'] : [])]
    expect(await seen(withAmounts(qvKey, act), { ...amounts, ...record })).toEqual([inSight, inSight])
  },
)

test('nobody can know either where scripts take too long, or have hung the phone', async () => {
  const conf = withAmounts('switch', tell('data === 3'))
  const record = { ...amounts, at: 1, kind: 'a' }
  const inSight = { tax: true, total: true }
  expect(await replay(conf, record, true)).toEqual({ tax: false, total: false })

  // They wait for a dictionary.
  setActivePinia(createPinia())
  vi.spyOn(useBaseStore(), 'getDicDataSelector').mockReturnValue(new Promise(() => {}))
  const kind = { __vModel__: 'kind', __config__: { qvKey: 'select', dataType: 'dictionary' } }
  vi.useFakeTimers()
  const late = replay({ fields: [...conf.fields, kind] }, record, true)
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  expect(await late).toEqual(inSight)

  thingOf(JSON.stringify(scriptsOf(conf))).sleep()
  expect(await replay(conf, record, true)).toEqual(inSight)
})

test('what a form hides as it opens is there again when a choice had brought it up', async () => {
  const funcs = { onLoad: "({ setShowOrHide }) => setShowOrHide('share', false)" }
  const part = fields.map((field) =>
    field.on
      ? { ...field, on: { change: "(form) => form.setShowOrHide('share', form.data.id === 3)" } }
      : field,
  )
  for (const [way, names] of [
    [1, []],
    [3, ['share']],
  ] as const) {
    const inSight = ['way', 'urgent', ...names]
    expect(await seen({ fields: part, funcs }, { way, urgent: 1, share: '' })).toEqual([inSight, inSight])
  }
})
