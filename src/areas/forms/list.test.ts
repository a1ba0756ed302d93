/*
 * Checks how a list's design becomes columns, sort orders, search fields and a query string. The
 * search cases follow the path of a search: fields are prepared, starting values are taken from
 * them, and filled values are turned into JSON together with those of the open tab.
 */
import { expect, test } from 'vitest'
import type { SearchField } from '@/utils/api/formConf'
import { columnsOf, queryOf, searchFieldsOf, searchStart, sortOptions, turnSort } from './list'

const column = (prop: string, label: string, more = {}) => ({ prop, label, qvKey: 'input', ...more })

test('the columns of a table stand together, and long names are cut', () => {
  // Columns of "rows" are split by "work" on purpose: they must still gather in one group, at the
  // place of the first.
  const columns = columnsOf([
    column('day', '进场日期时间', { sortable: true }),
    column('rows-name', '明细-名称'),
    column('work', '内容'),
    column('rows-count', '明细-到货数量合计'),
    column('rows-fine', '明细-罚款(元)'),
    column('rows-by', '明细-（甲方代表）'),
  ])
  expect(columns.map(({ label }) => label)).toEqual(['进场日期', '明细', '内容'])
  // Four characters are kept after the group's name is removed. "罚款(元" loses its open bracket, but
  // "（甲方代" stays, since cutting there would leave nothing.
  expect(columns[1]!.columns!.map(({ prop, label }) => [prop, label])).toEqual([
    ['name', '名称'],
    ['count', '到货数量'],
    ['fine', '罚款'],
    ['by', '（甲方代'],
  ])
  expect(sortOptions(columns).map(({ text }) => text)).toEqual(['进场日期升序', '进场日期降序'])
})

test('the other way round takes the place of an order, also where names are alike', () => {
  // Names are compared whole without their sign, so "-day" replaces "day" and leaves "days" alone.
  expect(turnSort(['day', 'days'], '-day')).toEqual(['days', '-day'])
  expect(turnSort(['days', '-day'], 'days')).toEqual(['-day'])
})

const sought = (id: string, qvKey: string, more: Partial<SearchField> = {}): SearchField => ({
  id,
  label: id,
  __config__: { qvKey },
  ...more,
})

test('what a form keeps to itself can be sought', () => {
  const fields = [
    sought('total', 'inputNumber', { disabled: true }),
    sought('driver', 'userSelect', { selectType: 'dep', relationField: 'team' }),
    sought('keeper', 'userSelect', { selectType: 'custom', ableIds: ['5--user'] }),
  ]
  const own = searchFieldsOf({ searchList: fields } as never)
  // A user field limited by another field opens up to "all", while a custom selection keeps its
  // limits.
  expect(own.map(({ disabled, selectType }) => [disabled, selectType])).toEqual([
    [false, undefined],
    [false, 'all'],
    [false, 'custom'],
  ])
})

test('a search begins with what its design says, and leaves out what is empty', () => {
  // One keyword field is enough to put the shared `qvKeyword` field in front of the others.
  const fields = [
    sought('name', 'input', { isKeyword: true }),
    sought('count', 'inputNumber'),
    sought('state', 'select', { value: 0, searchMultiple: true }),
  ]
  expect(
    searchFieldsOf({ searchList: fields } as never).map(({ id, placeholder }) => [id, placeholder]),
  ).toEqual([
    ['qvKeyword', '请输入关键词'],
    ['name', '请输入name'],
    ['count', '请选择count'],
    ['state', '请选择state'],
  ])
  // The 0 counts as a value, so it is kept although `searchMultiple` would otherwise start with an
  // empty list.
  expect(searchStart(fields)).toEqual({ name: undefined, count: [], state: 0 })
  // A range with one end filled stays whole, null included; one with both ends empty is dropped.
  expect(queryOf({ name: '', count: ['', ''], day: [1, null], state: 0 }, { kind: 'a' })).toBe(
    '{"day":[1,null],"state":0,"kind":"a"}',
  )
  expect(queryOf({ name: '' }, {})).toBe('')
})
