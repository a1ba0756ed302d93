/*
 * Describes a cost estimate as a designed form: a card with the heading values, a table of
 * materials, one of labour, and the totals below them. Figures flow downwards: the loss percentage
 * in the card goes into each material row, the rows' amounts are summed into materialCost and
 * labourCost, and total adds those two. The parts refer to one another by field name, so renaming
 * a field means changing the expressions, sums and columns that mention it. The sample record
 * holds finished results, which have to agree with those expressions.
 */
import { box, field, required, table } from '../design.ts'
import { newRecord } from '../modelRecords.ts'
import type { Model } from '../models.ts'
import { ago } from '../time.ts'

/**
 * Shared by the picker in a material row and by the catalogue under the table, so a change here
 * shows in both.
 */
const columns = [
  { label: '名称', value: 'name' },
  { label: '规格', value: 'spec' },
  { label: '单价', value: 'price' },
]
/** It is only shown beside the material, and no part of the record. */
const shown = (label: string, showField: string) =>
  field('popupAttr', '', label, { relationField: 'material', showField })
const day = { format: 'yyyy-MM-dd' }
/**
 * Sums a table's amount column into the field of the main form that summaryConnect names. It
 * relies on a column called amount, which both tables here have.
 */
const sumInto = (summaryConnect: string) => ({
  ...{ showSummary: true, summaryField: ['amount'] },
  Summary: [{ summaryNumber: 1, summaryConnect }],
})

/**
 * A row's amount is price × count × (1 + share ÷ 100), where share only repeats the card's loss.
 * With 31.8, 400 and 5 that is 12720 × 1.05 = 13356, as in the record below. An expression is a
 * list of single tokens, so '100' is spread into its three digits. Expressions write a column with
 * a dot, materials.price, but transferList and the list's columns use a dash, materials-price.
 */
const materials = table(
  'materials',
  '材料',
  [
    field('popupSelect', 'material', '材料', {
      ...{ interfaceId: 'materials', columnOptions: columns, relationField: 'name', propsValue: 'code' },
      config: { required: true, transferList: [{ sourceValue: 'materials-price', targetField: 'price' }] },
    }),
    shown('规格', 'spec'),
    shown('单位', 'unit'),
    field('inputNumber', 'price', '单价(元)', { min: 0, precision: 2 }),
    field('inputNumber', 'count', '数量', { min: 0, ...required }),
    field('calculate', 'share', '损耗', { expression: [{ __vModel__: 'loss' }], addonAfter: '%' }),
    field('calculate', 'amount', '金额', {
      expression: [
        ...[{ __vModel__: 'materials.price' }, '×', { __vModel__: 'materials.count' }, '×', '('],
        ...['1', '+', { __vModel__: 'materials.share' }, '÷', ...'100', ')'],
      ],
      ...{ precision: 2, thousands: true, addonAfter: '元' },
    }),
    field('datePicker', 'planned', '进场日期(计划)', day),
    field('datePicker', 'latest', '进场日期(最晚)', day),
  ],
  {
    config: { required: true },
    ...sumInto('materialCost'),
    footerBtnsList: [
      { value: 'add', label: '添加一行', show: true },
      {
        ...{ value: 'catalogue', label: '从目录选取', show: true },
        actionConfig: {
          ...{
            dataSource: 'dynamic',
            interfaceId: 'materials',
            popupTitle: '材料目录',
            columnOptions: columns,
          },
          templateJson: [{ field: 'kind', relationField: 'kind' }],
          relationOptions: [
            { field: 'material', type: 1, value: 'code' },
            { field: 'price', type: 1, value: 'price' },
          ],
          formStorage: 'material',
        },
      },
    ],
  },
)

/**
 * The flatMap puts a × before every name but the first, which gives people × days × wage: 4 people
 * for 3 days at 420 make 5040. A further factor needs its name in that array and a column of that
 * name in the table.
 */
const labour = table(
  'labour',
  '人工',
  [
    field('input', 'trade', '工种', required),
    field('inputNumber', 'people', '人数', { min: 1, config: { defaultValue: 1 } }),
    field('inputNumber', 'days', '天数', { min: 0, ...required }),
    field('inputNumber', 'wage', '日工资(元)', { min: 0, config: { defaultValue: 380 } }),
    field('switch', 'night', '夜班'),
    field('calculate', 'amount', '金额', {
      expression: ['people', 'days', 'wage'].flatMap((name, at) => [
        ...(at ? ['×'] : []),
        { __vModel__: `labour.${name}` },
      ]),
      ...{ thousands: true, addonAfter: '元' },
    }),
  ],
  sumInto('labourCost'),
)

/**
 * Used for both sums. They are disabled because the tables fill them, and total then adds the two:
 * 13356 + 5040 = 18396.
 */
const cost = {
  ...{ disabled: true, precision: 2, thousands: true, addonAfter: '元' },
  placeholder: '由明细合计',
}

/** What a piece of work will cost. */
export default {
  id: 'costSheet',
  fullName: '费用测算',
  webType: 2,
  form: {
    fields: [
      box(
        'card',
        [
          field('billRule', 'number', '编号', required),
          field('input', 'title', '施工内容', required),
          field('select', 'kind', '主要材料', {
            props: { label: 'fullName', value: 'fullName' },
            config: { dataType: 'dictionary', dictionaryType: '33' },
          }),
          field('inputNumber', 'loss', '材料损耗率', {
            min: 0,
            addonAfter: '%',
            config: { defaultValue: 5 },
          }),
          field('slider', 'urgency', '紧急程度', { min: 1, max: 5 }),
        ],
        { header: '概况' },
      ),
      materials,
      labour,
      field('inputNumber', 'materialCost', '材料费', cost),
      field('inputNumber', 'labourCost', '人工费', cost),
      field('calculate', 'total', '总费用', {
        expression: [{ __vModel__: 'materialCost' }, '+', { __vModel__: 'labourCost' }],
        ...{ precision: 2, thousands: true, isAmountChinese: true, addonAfter: '元' },
      }),
    ],
  },
  columns: [
    'number',
    'title',
    'urgency',
    'total',
    'materials-material',
    'materials-count',
    'materials-amount',
  ],
  records: [
    newRecord(
      {
        ...{ number: 'CB-0007', title: '地下车库坡道防水', kind: '防水材料', loss: 5, urgency: 3 },
        materials: [
          {
            ...{ material: 'CL-109', price: 31.8, count: 400, share: 5, amount: 13356 },
            ...{ planned: ago({ days: -3 }), latest: ago({ days: -6 }) },
          },
        ],
        labour: [{ trade: '防水工', people: 4, days: 3, wage: 420, night: 0, amount: 5040 }],
        ...{ materialCost: 13356, labourCost: 5040, total: 18396 },
      },
      '1009',
      ago({ days: 1 }),
    ),
  ],
} satisfies Model
