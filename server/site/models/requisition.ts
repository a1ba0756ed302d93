import { choices, field, required, rowButton, table } from '../design.ts'
import { newRecord } from '../modelRecords.ts'
import type { Model } from '../models.ts'
import { ago } from '../time.ts'

/** What each kind of work usually takes: the code of the material, and how much. */
const usual = {
  墙体砌筑: [
    ['CL-106', 12],
    ['CL-107', 20],
  ],
  钢筋绑扎: [['CL-101', 8]],
  临边防护: [
    ['CL-112', 30],
    ['CL-113', 30],
    ['CL-105', 60],
  ],
}

const columns = [
  { label: '名称', value: 'name' },
  { label: '规格', value: 'spec' },
  { label: '单位', value: 'unit' },
]
const attribute = (name: string, label: string, showField: string) =>
  field('popupAttr', name, label, { relationField: 'code', showField, isStorage: 1 })

/** A team asks for material. What their work usually takes stands there at once. */
export default {
  id: 'requisition',
  fullName: '领料申请',
  webType: 2,
  form: {
    fields: [
      field('billRule', 'number', '单据号', required),
      field('input', 'team', '班组', required),
      field('select', 'work', '用途', {
        ...choices(...Object.keys(usual)),
        config: { required: true },
        on: {
          change: `({ data, setFormData }) => {
            const usual = ${JSON.stringify(usual)}
            setFormData('items', (usual[data.id] ?? []).map(([code, count]) => ({ code, count })))
          }`,
        },
      }),
      table(
        'items',
        '领用材料',
        [
          field('popupSelect', 'code', '材料', {
            ...{
              interfaceId: 'materials',
              columnOptions: columns,
              relationField: 'name',
              propsValue: 'code',
            },
            ...required,
          }),
          attribute('spec', '规格', 'spec'),
          attribute('unit', '单位', 'unit'),
          attribute('price', '单价', 'price'),
          field('inputNumber', 'count', '数量', { min: 0, ...required }),
          field('calculate', 'amount', '金额', {
            expression: [{ __vModel__: 'items.price' }, '×', { __vModel__: 'items.count' }],
            ...{ precision: 2, addonAfter: '元' },
          }),
          field('textarea', 'place', '使用部位', {
            on: {
              blur: `({ data, rowIndex, setFormData }) =>
                setFormData('items[' + rowIndex + '].place', data.trim().replace(/\\s+/g, '，'))`,
            },
          }),
        ],
        { config: { required: true } },
      ),
      field('switch', 'urgent', '加急'),
    ],
  },
  columns: ['number', 'team', 'work', 'urgent', 'state', 'items-code', 'items-count'],
  list: {
    columnBtnsList: [rowButton('detail', '详情'), rowButton('edit', '编辑'), rowButton('remove', '删除')],
    customBtnsList: [
      { value: 'slip', label: '领料单', show: true, event: { btnType: 1 } },
      {
        ...{ value: 'ready', label: '已备好', show: true },
        event: {
          btnType: 2,
          func: `({ data, onlineUtils }) => {
            data.team += '（已备好）'
            onlineUtils.toast('已记下')
          }`,
        },
      },
    ],
  },
  records: [
    newRecord(
      {
        ...{ number: 'LL-0213', team: '瓦工一班', work: '墙体砌筑', urgent: 0 },
        items: [
          {
            code: 'CL-106',
            spec: 'P.O 42.5',
            unit: '吨',
            price: 410,
            count: 12,
            amount: 4920,
            place: '3号楼五层',
          },
        ],
      },
      '1003',
      ago({ hours: 5 }),
    ),
  ],
} satisfies Model
