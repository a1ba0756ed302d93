/*
 * Describes the arrival of materials: a form for the delivery and its rows, the permissions on its
 * prices, and sample records in several states of approval. The chosen kind narrows both ways of
 * picking a material, a picked material fills its row, and the rows' amounts add up to total, from
 * which the tax is derived. Money is withheld by field name through permitted, and the list asks
 * for that with its two permission settings. The samples repeat the form's arithmetic and take
 * their contacts from the supplier model.
 */
import { box, choices, field, required, table } from '../design.ts'
import { currentMembership } from '../memberships.ts'
import { newRecord } from '../modelRecords.ts'
import type { Model } from '../models.ts'
import { signatureOf } from '../seals.ts'
import { ago } from '../time.ts'
import supplier from './supplier.ts'

/**
 * Passes the value of a form field to the data source as kind. The picker in a row and the
 * catalogue both use it, so they offer the same materials.
 */
const parameter = (relationField: string) => [{ field: 'kind', sourceType: 1, relationField }]
const columns = [
  { label: '名称', value: 'name' },
  { label: '规格', value: 'spec' },
  { label: '单位', value: 'unit' },
  { label: '单价', value: 'price' },
]
/**
 * Copies a catalogue column to the row's field of the same name; the code is among them, since a
 * row added that way has no material yet.
 */
const from = (name: string) => ({ field: name, type: 1, value: name })
/**
 * The counterpart for the picker in a row: 'price' gives { sourceValue: 'items-price',
 * targetField: 'price' }. The code is not passed through it, as the picker stores that itself.
 */
const into = (name: string) => ({ sourceValue: `items-${name}`, targetField: name })

/**
 * Amount is count × price, and the summary of that column goes into total. The blur handler speaks
 * up from above 5000, not at 5000 itself, and adds one to rowIndex because rows count from zero.
 * It only warns; the value stays.
 */
const items = table(
  'items',
  '材料明细',
  [
    field('popupSelect', 'code', '材料', {
      ...{ interfaceId: 'materials', templateJson: parameter('kind'), columnOptions: columns },
      ...{ relationField: 'name', propsValue: 'code', popupTitle: '选择材料' },
      config: { required: true, transferList: ['spec', 'unit', 'price'].map(into) },
    }),
    field('input', 'spec', '规格型号'),
    field('input', 'unit', '单位'),
    field('inputNumber', 'price', '单价(元)', { min: 0, precision: 2 }),
    field('inputNumber', 'count', '数量', {
      ...{ min: 0, ...required },
      on: {
        blur: `(form) => {
          if (form.data > 5000) form.onlineUtils.toast('第' + (form.rowIndex + 1) + '行数量较大，请核对')
        }`,
      },
    }),
    field('calculate', 'amount', '金额', {
      expression: [{ __vModel__: 'items.count' }, '×', { __vModel__: 'items.price' }],
      ...{ precision: 2, thousands: true, addonAfter: '元' },
    }),
    field('switch', 'tested', '需送检', { config: { defaultValue: 0 } }),
    field('uploadImg', 'labels', '铭牌照片', { limit: 3 }),
  ],
  {
    showSummary: true,
    summaryField: ['count', 'amount'],
    Summary: [
      { summaryNumber: 0, summaryConnect: '' },
      { summaryNumber: 1, summaryConnect: 'total' },
    ],
    footerBtnsList: [
      { value: 'add', label: '添加一行', show: true },
      {
        ...{ value: 'catalogue', label: '从目录选取', show: true },
        actionConfig: {
          ...{ dataSource: 'dynamic', interfaceId: 'materials', templateJson: parameter('kind') },
          ...{ popupTitle: '材料目录', columnOptions: columns, hasPage: true, pageSize: 20 },
          relationOptions: ['code', 'spec', 'unit', 'price'].map(from),
          formStorage: 'code',
        },
      },
    ],
  },
)

/**
 * Names as namesIn writes them, a table's column with a dash. They are compared whole, so a new
 * field with money in it has to be listed here to be withheld too.
 */
const amounts = ['items-price', 'items-amount', 'total', 'tax']

/**
 * Source text, since the list's settings are turned into JSON as well. It is false for flowState 1
 * alone; a record with no state at all can still be edited and removed.
 */
const open = '({ row }) => row.flowState !== 1'

/**
 * The supplier is a position in the supplier model's records, counted from 1.
 */
type Delivery = [
  flowState: number | undefined,
  days: number,
  supplier: number,
  kind: string,
  plate: string,
  rows: [code: string, spec: string, unit: string, price: number, count: number][],
]
/**
 * Newest first. Numbers are given by position, from JC-1032 down to JC-1028, so an entry put in
 * front shifts the number of all the others.
 */
const deliveries: Delivery[] = [
  [
    3,
    0,
    1,
    '钢材',
    '浙A30517',
    [
      ['CL-102', 'HRB400E Φ20', '吨', 3790, 24.6],
      ['CL-103', 'HPB300 Φ8', '吨', 3920, 8],
    ],
  ],
  [1, 2, 2, '木材', '浙A81126', [['CL-104', '1830×915×15', '张', 48.5, 600]]],
  [
    2,
    5,
    5,
    '劳保用品',
    '浙B22908',
    [
      ['CL-112', 'ABS 蓝色', '顶', 28, 80],
      ['CL-113', '均码', '件', 15, 120],
    ],
  ],
  [4, 8, 1, '钢材', '浙A30517', [['CL-101', 'HRB400E Φ12', '吨', 3860, 12]]],
  [undefined, 12, 3, '水泥砂石', '浙A66203', [['CL-106', 'P.O 42.5', '吨', 410, 60]]],
]

/** What a lorry brings, and who has counted it. */
export default {
  id: 'materialEntry',
  fullName: '材料进场',
  webType: 2,
  isApproved: true,
  form: {
    fields: [
      box(
        'card',
        [
          field('billRule', 'number', '单号'),
          field('datePicker', 'arrived', '到场时间', {
            format: 'yyyy-MM-dd HH:mm',
            // Nothing arrives later than now.
            config: { required: true, defaultCurrent: true, endTimeRule: true, endTimeType: 3 },
          }),
          field('relationForm', 'supplier', '供应商', {
            ...{ modelId: 'supplier', relationField: 'title', popupTitle: '选择供应商', hasPage: true },
            columnOptions: [
              { label: '名称', value: 'title' },
              { label: '供应类别', value: 'goods' },
              { label: '信用等级', value: 'level' },
            ],
            config: { required: true, transferList: [{ sourceValue: 'phone', targetField: 'phone' }] },
          }),
          field('relationFormAttr', 'contact', '联系人', {
            ...{ relationField: 'supplier', showField: 'contact', isStorage: 1 },
          }),
          field('input', 'phone', '联系电话', { useMask: true, maskConfig: { maskType: 3 } }),
          field('input', 'plate', '车牌号', {
            maxlength: 10,
            on: { blur: "(form) => form.setFormData('plate', String(form.data).toUpperCase())" },
          }),
        ],
        { header: '到货信息' },
      ),
      field('select', 'kind', '材料类别', {
        props: { label: 'fullName', value: 'fullName' },
        config: { required: true, dataType: 'dictionary', dictionaryType: '33' },
      }),
      items,
      field('inputNumber', 'total', '合计金额', {
        ...{
          placeholder: '由明细合计',
          disabled: true,
          precision: 2,
          thousands: true,
          isAmountChinese: true,
          addonAfter: '元',
        },
      }),
      field('calculate', 'tax', '其中税额', {
        expression: [{ __vModel__: 'total' }, '÷', ...'1.13', '×', ...'0.13'],
        ...{ precision: 2, thousands: true, addonAfter: '元' },
      }),
      field('radio', 'look', '外观检查', {
        ...choices('完好', '有破损'),
        config: { required: true },
        on: { change: "(form) => form.setRequired('remark', form.data.id === '有破损')" },
      }),
      field('textarea', 'remark', '备注', { maxlength: 200, showCount: true }),
      field('autoComplete', 'yard', '堆放位置', {
        ...{ interfaceId: 'yards', relationField: 'fullName' },
        templateJson: [{ field: 'keyword', relationField: '@keyword' }],
      }),
      field('location', 'place', '卸货地点', { autoLocation: true, enableLocationScope: true }),
      field('uploadFile', 'papers', '送货单和质保书', {
        ...{ accept: 'image/*,pdf', fileSize: 10, limit: 5, tipText: '图片或PDF，每个不超过10MB' },
      }),
      field('uploadImg', 'photos', '现场照片'),
      field('sign', 'receiver', '收料人签名', { isInvoke: true, ...required }),
    ],
    funcs: {
      beforeSubmit: `(form) => {
        if (form.formData.items?.length) return
        form.onlineUtils.toast('请至少填写一种材料')
        return Promise.reject()
      }`,
    },
  },
  columns: [
    ...['number', 'arrived', 'supplier', 'plate', 'kind', 'total', 'photos', 'papers', 'receiver'],
    ...['items-code', 'items-spec', 'items-count', 'items-amount'],
  ],
  list: {
    ...{ useFormPermission: true, useColumnPermission: true },
    tabConfig: { on: true, relationField: 'kind', hasAllTab: true },
    defaultSortConfig: [{ field: 'arrived', sort: 'desc' }],
    // What was approved stays as it is.
    columnBtnsList: [
      { value: 'detail', label: '详情', show: true },
      { value: 'edit', label: '编辑', show: true, event: { enableFunc: open } },
      { value: 'remove', label: '删除', show: true, event: { enableFunc: open } },
    ],
  },
  /** What it costs is for those who run the project. The store counts, and the sums go on all the same. */
  permitted: (me, names) => {
    // Somebody without a current membership gets undefined here and so counts as not seeing
    // everything.
    const seesAll = currentMembership(me)?.identityType === '1'
    // Fields are withheld by leaving them out, not by marking them. Form and list get the same
    // selection.
    const seen = names.filter((name) => seesAll || !amounts.includes(name)).map((enCode) => ({ enCode }))
    return { form: seen, column: seen }
  },
  records: deliveries.map(([flowState, days, from, kind, plate, rows], index) => {
    // The two extra hours put even the delivery of day 0 before the present moment.
    const at = ago({ days, hours: 2 })
    // Left unrounded, so that the tax is worked out from the exact sum. The first delivery gives
    // 3790 × 24.6 + 3920 × 8 = 124594.
    const total = rows.reduce((sum, [, , , price, count]) => sum + price * count, 0)
    // Position 1 is index 0. If there is no such supplier, the defaults leave contact and phone
    // undefined instead of failing. In this callback, from is that position and hides the helper
    // above.
    const { id = '', values = {} } = supplier.records[from - 1] ?? {}
    // Rounding to two places removes the traces of binary fractions from the amounts. The total is
    // handed over as text, '124594.00', which storedAs later turns into a number; the tax on it is
    // 124594 ÷ 1.13 × 0.13 = 14333.82. Steel gets tested 1 and everything else 0, as the switch
    // stores it.
    const record = newRecord(
      {
        ...{ number: `JC-${1032 - index}`, arrived: at, supplier: id, kind, plate, look: '完好' },
        ...{
          contact: values.contact,
          phone: values.phone,
          yard: '北侧材料堆场',
          receiver: signatureOf('1016'),
        },
        items: rows.map(([code, spec, unit, price, count]) => ({
          ...{ code, spec, unit, price, count, tested: Number(kind === '钢材') },
          amount: Number((price * count).toFixed(2)),
        })),
        total: total.toFixed(2),
        tax: Number(((total / 1.13) * 0.13).toFixed(2)),
      },
      '1016',
      at,
    )
    // Set after the record is made, so it replaces whatever state newRecord gave it, also where it
    // is undefined.
    return { ...record, flowState }
  }),
} satisfies Model
