/*
 * Follows a field through its life: `openField` gives it a value in the saved shape,
 * `getFieldValue` puts that into words, `rulesOf` says what is still missing, and `getForm` makes
 * what is sent. The cases lean on each other's functions, since a value is missing when it has no
 * words. `conditionOf` is tested last, for the value that a flow is chosen by.
 */
import { expect, test } from 'vitest'
import type { WkFormField } from '@/utils/api/officeApprovals'
import { canFill, getForm, newRow, openField, rowsOf, rulesOf } from './form'
import { getFieldValue } from './kinds'
import { conditionOf } from './options'

const field = (formType: string, more: Partial<WkFormField> = {}): WkFormField => ({
  fieldId: 1,
  fieldName: formType,
  name: '名称',
  formType,
  ...more,
})
const opened = (formType: string, value: unknown, more?: Partial<WkFormField>) =>
  openField(field(formType, { value, ...more })).value

/**
 * As the server may store it: a number as id and an empty `realname`. Opened, the id is a text and
 * `userName` fills in for the name.
 */
const person = { userId: 7, userName: '周建国', realname: '' }

// The expected value comes before the kind and the stored value. With a default of 0 the field
// still opens empty, because `openField` takes a default only if it is truthy; a stored 0 is kept,
// as it does not count as empty.
test.each<[string, unknown, string, unknown, Partial<WkFormField>?]>([
  ['a choice with a comma', 'A,B', 'select', 'A,B'],
  ['a choice that came as a record', 'A', 'select', [{ label: 'A', value: 'A' }]],
  ['several choices in one text', ['A', 'B'], 'checkbox', 'A,B'],
  ['no choice', [], 'checkbox', ''],
  ['a default among the options', 'B', 'select', '', { defaultValue: ['B'] }],
  ['a single person', [{ userId: '7', realname: '周建国', img: '' }], 'user', person],
  [
    'a contract',
    [{ contractId: 1, contractNum: 'HT', num: 'HT' }],
    'contract',
    [{ contractId: 1, contractNum: 'HT' }],
  ],
  ['a range that is none', [], 'date_interval', '2027-01-01'],
  ['zero, which is a value', 0, 'number', 0, { defaultValue: 5 }],
  ['a default of nothing', '', 'number', '', { defaultValue: 0 }],
  ['a switch that nobody touched', '0', 'boolean_value', ''],
])('a form opens with %s', (_about, expected, formType, stored, more) => {
  expect(opened(formType, stored, more)).toEqual(expected)
})

const region = [
  { code: '33', name: '浙江省', id: 1 },
  { code: '3301', name: '杭州市', id: 2 },
]
// The words come first, then the kind and its value. These values have not been through
// `openField`, so a tag field is still JSON text and a contract may lack its `num`.
test.each<[string, string, unknown, Partial<WkFormField>?]>([
  ['是', 'boolean_value', '1'],
  ['否', 'boolean_value', '0'],
  ['12.5%', 'percent', 12.5],
  ['2027-01-01~2027-01-03', 'date_interval', ['2027-01-01', '2027-01-03']],
  ['浙江省杭州市', 'position', region],
  ['浙江省杭州市东门', 'map_address', { address: '浙江省,杭州市,', detailAddress: '东门' }],
  ['浙江省东门', 'map_address', { address: '浙江省,,', detailAddress: '浙江省东门' }],
  ['输单', 'business_status', 2],
  ['加急，普通', 'field_tag', '[{"name":"加急"},{"name":"普通"}]'],
  ['周建国', 'single_user', person],
  ['HT-1，HT-2', 'contract', [{ contractNum: 'HT-1' }, { num: 'HT-2' }]],
  ['梧桐里', 'business', [{ businessName: '梧桐里' }]],
  ['事假', 'select', '1', { setting: [{ name: '事假', value: '1' }] }],
  ['自己写的', 'select', '自己写的', { setting: ['A', '其他'] }],
  ['审核通过', 'check_status', 1],
  ['', 'text', []],
])('somebody reads %s', (words, formType, value, more) => {
  expect(getFieldValue(field(formType, { value, ...more }))).toBe(words)
})

test('the names of records that a field has no words for come with the approval', () => {
  // The field has only the ids 3 and 7; without the approval's `categoryName` these would be what
  // is read.
  expect(getFieldValue(field('category', { value: [3, 7] }), { categoryName: '材料款' })).toBe('材料款')
})

/**
 * Despite its name, `isNull: 1` makes a field required: `rulesOf` skips a field where it is off.
 */
const must = { isNull: 1, value: '' }
test.each<[string, boolean, string, Partial<WkFormField>?]>([
  ['a text', true, 'text'],
  ['what is numbered by the server', false, 'text', { autoGeneNumber: '1' }],
  ['what nobody can change', false, 'text', { disabled: true }],
  ['a choice out of nothing', false, 'select', { setting: [] }],
  ['a choice', true, 'select', { setting: ['A'] }],
  ['records that nobody could load', true, 'customer'],
  ['records that the company has none of', false, 'contract'],
  ['tags without groups', false, 'field_tag', { setting: [{ name: '费用', labelList: [] }] }],
  ['an unknown kind', false, 'hologram'],
])('somebody can be asked for %s: %s', (_about, fills, formType, more) => {
  // Contracts were loaded and there are none. Customers have no entry, which stands for a list
  // that failed to load, so they can still be asked for.
  const offered = { contract: [] }
  expect(canFill(field(formType, more), offered)).toBe(fills)
  expect(rulesOf([field(formType, { ...must, ...more })], offered)).toHaveLength(fills ? 1 : 0)
})

test('only a field that is switched off stays hidden, and asks for nothing', () => {
  // Null and undefined count as shown, so four of the six fields give a rule.
  const shown = [undefined, true, 1, null].map((show) => field('text', { ...must, show }))
  const hidden = [false, 0].map((show) => field('text', { ...must, show }))
  expect(rulesOf([...shown, ...hidden])).toHaveLength(4)
})

// Half a range still has words, '2027-01-01~', so the empty end needs a check of its own. The
// address is an object with keys, and only its words show that it is empty.
test('half a range, or an address without a word in it, is missing', () => {
  const nowhere = { address: ',,', detailAddress: '', location: '', lat: '', lng: '' }
  const rules = rulesOf([
    field('date_interval', { isNull: 1, value: ['2027-01-01', null] }),
    field('map_address', { isNull: 1, value: nowhere }),
  ])
  expect(rules.map(([, holds]) => holds)).toEqual([false, false])
})

test('a table begins with a row, and no row shares anything with another', () => {
  const table = openField(field('detail_table', { defaultValue: [field('user', must)] }))
  expect(rowsOf(table)).toHaveLength(1)
  // Both rows come from the same `defaultValue`. Without the copy made in `newRow`, they could
  // share nested values.
  table.value = [...rowsOf(table), newRow(table)]
  rowsOf(table)[0]![0]!.value = [person]
  expect(rowsOf(table)[1]![0]!.value).toEqual([])
  // A mistake is found in its row.
  expect(rulesOf([table]).map(([place, holds]) => [place, holds])).toEqual([
    ['0.0.0', true],
    ['0.1.0', false],
  ])
})

test('what is saved has every value by its name, and no words of explanation', () => {
  const { field: saved, entity } = getForm([
    field('text', { fieldName: 'content', value: '盖章' }),
    field('desc_text', { fieldName: 'about', defaultValue: '说明' }),
  ])
  // `toEqual` passes over keys that are undefined, here `type` and `fieldType`.
  expect(saved).toEqual([{ fieldName: 'content', name: '名称', fieldId: 1, value: '盖章' }])
  expect(entity).toEqual({ content: '盖章' })
})

test('a flow goes by the option, whatever was written in its place', () => {
  const setting = ['A', 'B', '其他']
  // 'Q' is none of the options, so it counts as '其他'; a number has no options and goes as it is.
  expect(conditionOf(field('select', { setting, value: 'Q' }))).toBe('其他')
  expect(conditionOf(field('checkbox', { setting, value: ['B', 'Q'] }))).toBe('B,其他')
  expect(conditionOf(field('number', { value: '3' }))).toBe('3')
  expect(conditionOf(field('select', { setting, value: '' }))).toBe('')
})
