import { field, required, table } from '../design.ts'
import type { Model } from '../models.ts'
import { newRecord } from '../modelRecords.ts'
import { ago } from '../time.ts'
import supplier from './supplier.ts'

const columns = [
  { label: '名称', value: 'name' },
  { label: '规格', value: 'spec' },
  { label: '单价', value: 'price' },
]
const attribute = (name: string, label: string, showField: string) =>
  field('popupAttr', name, label, { relationField: 'code', showField, isStorage: 1 })
const money = { precision: 2, thousands: true, addonAfter: '元' }

const items = table(
  'items',
  '采购明细',
  [
    field('popupSelect', 'code', '材料', {
      ...{ interfaceId: 'materials', columnOptions: columns, relationField: 'name', propsValue: 'code' },
      ...required,
    }),
    attribute('spec', '规格', 'spec'),
    attribute('unit', '单位', 'unit'),
    attribute('price', '单价', 'price'),
    field('inputNumber', 'count', '数量', { min: 0, ...required }),
    field('calculate', 'amount', '金额', {
      expression: [{ __vModel__: 'items.price' }, '×', { __vModel__: 'items.count' }],
      ...money,
    }),
  ],
  {
    config: { required: true },
    ...{ showSummary: true, summaryField: ['amount'] },
    Summary: [{ summaryNumber: 1, summaryConnect: 'total' }],
  },
)

/** What was agreed on stays: the price of that day, and the total that both sides rounded off. */
export default {
  id: 'purchase',
  fullName: '采购订单',
  webType: 2,
  isApproved: true,
  form: {
    fields: [
      field('billRule', 'number', '订单号'),
      field('relationForm', 'supplier', '供应商', {
        ...{ modelId: 'supplier', relationField: 'title', popupTitle: '选择供应商' },
        columnOptions: [{ label: '名称', value: 'title' }],
        ...required,
      }),
      field('relationFormAttr', 'contact', '联系人', {
        ...{ relationField: 'supplier', showField: 'contact', isStorage: 1 },
      }),
      items,
      field('inputNumber', 'total', '合同金额', money),
      field('calculate', 'deposit', '预付款(30%)', {
        expression: [{ __vModel__: 'total' }, '×', ...'0.3'],
        ...money,
      }),
      field('textarea', 'remark', '备注'),
    ],
  },
  columns: ['number', 'supplier', 'total', 'deposit', 'items-code', 'items-count', 'items-amount'],
  records: [
    newRecord(
      {
        ...{ number: 'CG-0118', supplier: supplier.records[0]?.id, contact: '罗青' },
        items: [
          { code: 'CL-101', spec: 'HRB400E Φ12', unit: '吨', price: 3500, count: 20, amount: '70000.00' },
          { code: 'CL-109', spec: '4mm 聚酯胎', unit: '平方米', price: 30, count: 85.5, amount: 2565 },
        ],
        ...{ total: '72500.00', deposit: 21750, remark: '' },
      },
      '1016',
      ago({ days: 20 }),
    ),
  ],
} satisfies Model
