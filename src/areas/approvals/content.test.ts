import { expect, test } from 'vitest'
import type { FormField } from '@/utils/api/formConf'
import type { ExamineInfo } from '@/utils/api/officeApprovals'
import { markOf, officeContent, recordContent } from './content'

const signedIn = (userId: string, lastLoginTime: string) => ({ userId, realname: '周建国', lastLoginTime })
const info = (change: object = {}): ExamineInfo => ({
  ...{ examineStatus: 0, categoryTitle: '采购', categoryId: '6', examineRecordId: 'R3' },
  ...{ createUser: signedIn('1', '08:00'), createTime: '', img: [{ fileId: 'a', batchId: 'b' }] },
  ...change,
})
const buyer = (value: object) => [
  { fieldId: 1, fieldName: 'buyer', name: '采购负责人', formType: 'single_user', value: [value] },
]

test.each<[string, object, object, boolean]>([
  ['whoever wrote it signs in', { createUser: signedIn('1', '09:30') }, signedIn('7', '08:00'), true],
  ['whoever stands in it signs in', {}, signedIn('7', '09:30'), true],
  ['another approver decides', { examineStatus: 3 }, signedIn('7', '08:00'), true],
  ['somebody else of the same name stands in it', {}, signedIn('8', '08:00'), false],
  ['a picture is another one', { img: [{ fileId: 'c', batchId: 'b' }] }, signedIn('7', '08:00'), false],
])(
  'an approval of the office has to be read again only when its content changes: %s',
  (_what, change, person, isSame) => {
    const read = markOf(officeContent(info(), buyer(signedIn('7', '08:00'))))
    expect(markOf(officeContent(info(change), buyer(person))) === read).toBe(isSame)
  },
)

const field = (qvKey: string, name: string, children?: FormField[]): FormField => ({
  __vModel__: name,
  __config__: { qvKey, label: name, children },
})
const columns = [field('inputNumber', 'count')]
for (const { __config__ } of columns) Object.assign(__config__, { isSubTable: true, parentVModel: 'rows' })
const conf = {
  fields: [
    field('modifyTime', 'changed'),
    field('relationForm', 'supplier'),
    field('table', 'rows', columns),
  ],
}
const values = {
  id: '1',
  changed: '08:00',
  supplier: '青石',
  supplier_id: '17',
  rows: [{ id: '5', count: 20 }],
}

test.each<[string, object, boolean]>([
  ['the system notes a time', { changed: '09:30' }, true],
  ['the server adds something', { lastReadTime: '09:30', supplier_orders: 31 }, true],
  ['it names another supplier of the same name', { supplier_id: '18' }, false],
  ['a row holds another amount', { rows: [{ id: '5', count: 200 }] }, false],
])('so has the record of a form: %s', (_what, change, isSame) => {
  const read = markOf(recordContent({ conf, values }))
  expect(markOf(recordContent({ conf, values: { ...values, ...change } })) === read).toBe(isSame)
})
