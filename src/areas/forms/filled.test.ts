import { expect, test, vi } from 'vitest'
import type { FieldConfig, FormConf, FormField } from '@/utils/api/formConf'
import { asSeen, onPhone } from './fields'
import { openForm } from './form'
import { replay } from './scripts/replay'
import { fieldsToRead } from './shown'

vi.mock('@/utils/api/forms')

type Settings = Partial<Omit<FormField, '__config__'>> & { config?: Partial<FieldConfig> }
const hidden = (qvKey: string, { config, ...settings }: Settings = {}): FormField => ({
  __vModel__: 'place',
  __config__: { qvKey, noShow: true, ...config },
  ...settings,
})
const column: FormField = { __vModel__: 'number', __config__: { qvKey: 'input', isSubTable: true } }
const options = [
  { id: 1, fullName: '无需处理' },
  { id: 2, fullName: '凿毛' },
]
const shows = "({ data, setShowOrHide }) => setShowOrHide('place', data === 1)"

/** Whether the field shows to whoever reads the record, and to whoever corrects it. */
async function seen(field: FormField, value: unknown, script = shows, maySee?: (name: string) => boolean) {
  const conf: FormConf = {
    fields: [{ __vModel__: 'asked', __config__: { qvKey: 'switch' }, on: { change: script } }, field],
  }
  const record = { id: '7', place: value }
  const read = asSeen(conf, await replay(conf, record, true))
  const form = openForm(conf, { record, maySee, seen: await replay(conf, record) })
  return [fieldsToRead(read, record, maySee), form.fields].map((fields) => onPhone(fields[1]!))
}

test.each<[what: string, field: FormField, value: unknown, isSeen: boolean]>([
  ['words', hidden('textarea'), '泵管堵塞', true],
  ['nothing', hidden('textarea'), '', false],
  ['a choice', hidden('select', { options, config: { defaultValue: 1 } }), 2, true],
  ['the first choice', hidden('select', { options, config: { defaultValue: 1 } }), 1, false],
  [
    'the first choice in words',
    hidden('select', { options, config: { defaultValue: 1 } }),
    '无需处理',
    false,
  ],
  ['a switch that is on', hidden('switch'), '是', true],
  ['a switch that is off', hidden('switch'), 0, false],
  ['a slider that nobody moved', hidden('slider', { min: 1 }), 1, false],
  ['the result of a formula', hidden('calculate'), 12, false],
  [
    'the moment when the record was made',
    hidden('datePicker', { config: { defaultCurrent: true } }),
    5,
    false,
  ],
  ['rows', hidden('table', { config: { children: [column] } }), [{ number: 'SK-1' }], true],
  ['a row without a word', hidden('table', { config: { children: [column] } }), [{ number: '' }], false],
])(
  'what a script had shown is there again where the record holds %s',
  async (_what, field, value, isSeen) => {
    expect(await seen(field, value)).toEqual([isSeen, isSeen])
  },
)

test.each([
  [
    'is only written to by scripts',
    "(form) => { form.setShowOrHide('other', 1); form.setFormData('place', 1) }",
  ],
  ['no script names', '() => {}'],
])('what %s stays hidden', async (_what, script) => {
  expect(await seen(hidden('input'), '12', script)).toEqual([false, false])
})

test('whoever may not see a field sees it in no record', async () => {
  expect(await seen(hidden('input'), '12', shows, (name) => name !== 'place')).toEqual([false, false])
})
