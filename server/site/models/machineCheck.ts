/*
 * Describes the inspection of a machine as a form with four tabs: the machine, the check, the
 * repairs and the people who sign. Each tab is built as a constant of its own and they are put
 * together in the default export, where their order is decided. Fields reach across tabs by name;
 * the score from the check, for instance, is shown again beside the signatures. Handlers are
 * written as source text because configOf turns the form into JSON, which would drop real
 * functions, and so they can't use any constant of this module. The sample records come from a
 * compact table of checks.
 */
import { box, choices, field, required, table } from '../design.ts'
import { newRecord } from '../modelRecords.ts'
import type { Model } from '../models.ts'
import { seals, signatureOf } from '../seals.ts'
import { ago, timeText } from '../time.ts'
import supplier from './supplier.ts'

/**
 * Serves the picker for machines and, through spare, those for spare parts, so both sources have
 * to deliver code, name and model.
 */
const machineColumns = [
  { label: '编号', value: 'code' },
  { label: '设备', value: 'name' },
  { label: '型号', value: 'model' },
]

/**
 * What the two pickers for spare parts have in common. Each adds its own title, and the one in the
 * check also allows several parts. The code is what gets stored, as with 'PJ-12' in the sample
 * repair.
 */
const spare = {
  interfaceId: 'spares',
  columnOptions: machineColumns,
  relationField: 'name',
  propsValue: 'code',
}

/**
 * One tree for four fields. A cascader stores the path from the top, such as ['drive', 'brake'],
 * and with multiple a list of such paths; a treeSelect stores the last id alone, 'brake'. Ids
 * therefore have to be unique in the whole tree, and changing one orphans the values already
 * stored in the records.
 */
const parts = [
  {
    id: 'structure',
    fullName: '金属结构',
    children: [
      { id: 'weld', fullName: '焊缝' },
      { id: 'bolt', fullName: '连接螺栓' },
    ],
  },
  {
    id: 'drive',
    fullName: '传动机构',
    children: [
      { id: 'rope', fullName: '钢丝绳' },
      { id: 'brake', fullName: '制动器' },
    ],
  },
  { id: 'electric', fullName: '电气系统' },
]

/**
 * The model and the barcode follow the chosen machine through relationField, and the floors are
 * fetched with the chosen building as a parameter. The pane's name has to match active: 'machine'
 * in the form, which opens this tab first.
 */
const machine = box(
  'tabPane',
  [
    field('popupSelect', 'machine', '机械设备', {
      ...{
        interfaceId: 'machines',
        columnOptions: machineColumns,
        relationField: 'name',
        propsValue: 'code',
      },
      ...{ popupTitle: '选择机械设备', ...required },
    }),
    field('popupAttr', '', '型号', { relationField: 'machine', showField: 'model' }),
    field('barcode', '', '设备条码', { dataType: 'relation', relationField: 'machine', width: 2 }),
    field('select', 'building', '使用部位', {
      config: { dataType: 'dynamic', propsUrl: 'buildings' },
    }),
    field('select', 'floor', '楼层', {
      config: {
        ...{ dataType: 'dynamic', propsUrl: 'parts' },
        templateJson: [{ field: 'building', sourceType: 1, relationField: 'building' }],
      },
    }),
    field('areaSelect', 'origin', '产权单位所在地', { level: 1 }),
    field('colorPicker', 'tag', '本月色标', { colorFormat: 'hex', config: { defaultValue: '#0e8043' } }),
    field('qrcode', '', '本次检查二维码', { dataType: 'form', width: 120 }),
  ],
  { title: '设备', name: 'machine' },
)

/**
 * The score is state × 20 − wear ÷ 5, so 4.5 stars and 10% wear give 90 − 2 = 88. Numbers in the
 * expression are spread into digits, one token each. The button that ticks everything repeats the
 * five choices inside its handler text, so a choice added to checked has to be added there as
 * well. The end time is bound to begin, and minutes is the difference of the two: 08:30 to 09:15
 * gives 45.
 */
const check = box(
  'tabPane',
  [
    field('datePicker', 'day', '检查日期', {
      format: 'yyyy-MM-dd',
      config: { required: true, defaultCurrent: true },
    }),
    box('row', [
      field('timePicker', 'begin', '开始时间', { format: 'HH:mm', config: { defaultCurrent: true } }),
      field('timePicker', 'end', '结束时间', {
        format: 'HH:mm',
        config: { startTimeRule: true, startTimeType: 2, startRelationField: 'begin' },
      }),
      field('dateCalculate', 'minutes', '用时', {
        expression: [{ __vModel__: 'end' }, '-', { __vModel__: 'begin' }],
        addonAfter: '分',
      }),
    ]),
    field('checkbox', 'checked', '已检查', choices('安全装置', '电气', '钢丝绳', '基础', '附着')),
    field('button', '', '', {
      ...{ buttonText: '全部已检查', type: 'primary' },
      on: {
        click: "(form) => form.setFormData('checked', ['安全装置', '电气', '钢丝绳', '基础', '附着'])",
      },
    }),
    field('rate', 'state', '整体状况', { count: 5, allowHalf: true, ...required }),
    field('slider', 'wear', '钢丝绳磨损(%)', { min: 0, max: 100, step: 5 }),
    field('alert', '', '', { type: 'warning', title: '磨损超过40%的钢丝绳必须停用更换', showIcon: true }),
    box('tableGrid', [
      box('tr', [
        box('td', [
          field('inputNumber', 'load', '试吊重量(吨)', { controls: true, step: 0.5, min: 0, precision: 1 }),
        ]),
        box('td', [field('inputNumber', 'height', '试吊高度(米)', { controls: true, min: 0 })]),
      ]),
    ]),
    field('calculate', 'score', '得分', {
      expression: [{ __vModel__: 'state' }, '×', ...'20', '-', { __vModel__: 'wear' }, '÷', ...'5'],
      addonAfter: '分',
    }),
    field('cascader', 'fault', '缺陷部位', { options: parts, multiple: true }),
    field('treeSelect', 'worst', '最严重处', { options: parts, filterable: true }),
    field('popupTableSelect', 'spares', '需要的配件', {
      ...spare,
      ...{ popupTitle: '选择配件', multiple: true },
    }),
    field('editor', 'findings', '检查情况', { placeholder: '请填写检查情况' }),
    box('steps', [
      box('step', [field('textarea', 'repair', '整改要求')], { title: '整改' }),
      box(
        'step',
        [
          field('datePicker', 'deadline', '复查日期', {
            format: 'yyyy-MM-dd',
            config: { startTimeRule: true, startTimeType: 3 },
          }),
        ],
        { title: '复查' },
      ),
    ]),
  ],
  { title: '检查', name: 'check' },
)

/** Who filled something in, and when. */
const stamps = () => [
  field('createUser', 'creator', '登记人'),
  field('createTime', 'created', '登记时间'),
  field('currOrganize', 'office', '登记单位'),
  field('currDept', 'section', '登记部门'),
  field('currPosition', 'position', '登记岗位'),
  field('modifyUser', 'editor', '修改人'),
  field('modifyTime', 'edited', '修改时间'),
]

/**
 * The tabClick handler of the form compares against this pane's name, 'people', to ask for the
 * rating first, so the two change together. It only shows a message and doesn't stop anybody from
 * signing. The driver is chosen from the department in team. Only seals listed in seals can be
 * used, as their ids are taken over when this module loads.
 */
const people = box(
  'tabPane',
  [
    field('groupTitle', '', '', { content: '责任人', helpMessage: '整改由使用班组负责，检查人复查。' }),
    field('ShowText', '', '得分', { ShowModel: 'score', addonAfter: '分' }),
    field('userSelect', 'inspector', '检查人', { config: { required: true, defaultCurrent: true } }),
    field('depSelect', 'team', '使用班组'),
    field('userSelect', 'driver', '司机', { selectType: 'dep', relationField: 'team' }),
    field('usersSelect', 'told', '抄送', { multiple: true, clearable: true }),
    box(
      'collapse',
      [
        box(
          'panel',
          [
            field('organizeSelect', 'company', '租赁单位'),
            field('posSelect', 'post', '复查岗位'),
            field('roleSelect', 'role', '可查看角色', { multiple: true }),
            field('groupSelect', 'trade', '相关工种', { multiple: true }),
          ],
          { title: '更多', name: 'more' },
        ),
      ],
      { on: { change: "(form) => form.data.length && form.onlineUtils.toast('租赁的设备请填写租赁单位')" } },
    ),
    field('divider', '', '', { content: '签字盖章' }),
    field('sign', 'signature', '检查人签名', { isInvoke: true, ...required }),
    field('signature', 'seal', '签章', { ableIds: seals.map(({ id }) => id) }),
    field('text', '', '', {
      ...{ content: '签字后即可使用，下次检查不晚于一个月后。', textStyle: { 'font-size': 14 } },
    }),
    field('link', '', '', {
      content: '查看检查标准',
      href: '/sample/papers/crane-briefing.pdf',
      target: '_blank',
    }),
    ...stamps(),
  ],
  { title: '签字', name: 'people' },
)

/**
 * Puts the table's name in front, because the main form has its own begin and end: without it the
 * repair's duration would be worked out from the times of the inspection.
 */
const of = (column: string) => ({ __vModel__: `repairs.${column}` })

/**
 * Model and contact are derived from the chosen spare part and supplier, but have names and
 * isStorage, so their values are kept in the row, as the sample repair shows. Their relationField
 * names the neighbouring column without the table in front. Many names here also occur in the main
 * form; the list tells them apart as repairs-wear and wear.
 */
const repairs = table('repairs', '维修记录', [
  field('billRule', 'number', '维修单号'),
  field('datePicker', 'day', '维修日期', { format: 'yyyy-MM-dd', config: { defaultCurrent: true } }),
  field('timePicker', 'begin', '开始时间', { format: 'HH:mm' }),
  field('timePicker', 'end', '结束时间', { format: 'HH:mm' }),
  field('dateCalculate', 'minutes', '用时', {
    expression: [of('end'), '-', of('begin')],
    addonAfter: '分',
  }),
  field('select', 'way', '处理方式', choices('调整', '维修', '更换')),
  field('cascader', 'part', '维修部位', { options: parts }),
  field('treeSelect', 'cause', '故障来源', { options: parts }),
  field('popupTableSelect', 'spare', '更换的配件', { ...spare, popupTitle: '选择配件' }),
  field('popupAttr', 'model', '配件型号', { relationField: 'spare', showField: 'model', isStorage: 1 }),
  field('relationForm', 'supplier', '配件供应商', {
    ...{ modelId: 'supplier', relationField: 'title', popupTitle: '选择供应商' },
    columnOptions: [{ label: '名称', value: 'title' }],
  }),
  field('relationFormAttr', 'contact', '供应商联系人', {
    ...{ relationField: 'supplier', showField: 'contact', isStorage: 1 },
  }),
  field('areaSelect', 'origin', '配件产地', { level: 0 }),
  field('autoComplete', 'yard', '旧件存放处', { interfaceId: 'yards', relationField: 'fullName' }),
  field('location', 'place', '维修地点', { enableLocationScope: true }),
  field('textarea', 'about', '维修说明', { maxlength: 200 }),
  field('rate', 'result', '维修效果', { count: 5 }),
  field('slider', 'wear', '维修后磨损', { min: 0, max: 100, step: 5 }),
  field('uploadFile', 'papers', '配件合格证', { accept: 'image/*,pdf', limit: 3 }),
])

/**
 * Here the mechanic's relationField carries the table's name, 'repairers-team', while the driver
 * in the main form refers to a plain 'team'. The stamps are made by a second call, so these
 * columns are objects separate from the fields in the last tab and changing one set leaves the
 * other alone.
 */
const repairers = table('repairers', '维修人员', [
  field('organizeSelect', 'company', '维修单位'),
  field('depSelect', 'team', '维修班组'),
  field('userSelect', 'mechanic', '维修人', { selectType: 'dep', relationField: 'repairers-team' }),
  field('usersSelect', 'witness', '见证人', { multiple: true }),
  field('posSelect', 'post', '复核岗位'),
  field('roleSelect', 'role', '可查看角色'),
  field('groupSelect', 'trade', '相关工种'),
  field('sign', 'signature', '维修人签名', { isInvoke: true }),
  field('signature', 'seal', '维修章', { ableIds: seals.map(({ id }) => id) }),
  ...stamps(),
])

/**
 * The pane is named repairs like the table in it, but the two names serve different ends: this one
 * identifies the tab, the table's is the key in the records.
 */
const mending = box('tabPane', [repairs, repairers], { title: '维修', name: 'repairs' })

/**
 * Each fault is a path through parts, hence the nested arrays; an empty list means that nothing
 * was found.
 */
type Check = [days: number, code: string, state: number, wear: number, faults: string[][], findings: string]
/**
 * Newest first, and that order matters: the first entry becomes the record that still waits for
 * approval. The code 'SJ-02' is also looked for below to attach the repair, so changing it here
 * would leave the repair tables without any sample rows.
 */
const checks: Check[] = [
  [1, 'TD-01', 4.5, 10, [], '<p>运行平稳，<b>限位灵敏</b>。</p>'],
  [9, 'SJ-02', 3, 25, [['drive', 'brake']], '<p>制动器间隙偏大，已调整。</p>'],
  [
    31,
    'TD-02',
    2,
    45,
    [
      ['drive', 'rope'],
      ['structure', 'bolt'],
    ],
    '<p>钢丝绳断丝，<b>停用更换</b>。</p>',
  ],
]

/** What the fitters did about a brake that had too much play. */
const mended = (at: number) => ({
  repairs: [
    {
      ...{ number: 'WX-207', day: at, begin: '10:00', end: '11:20', minutes: 80, way: '更换' },
      ...{ part: ['drive', 'brake'], cause: 'brake', spare: 'PJ-12', model: 'YWZ-300' },
      ...{ supplier: supplier.records[3]?.id, contact: '向云', yard: '北侧材料堆场' },
      ...{ about: '制动片磨损到极限，成对更换。', result: 5, wear: 5 },
    },
  ],
  repairers: [
    {
      ...{ company: ['5003', '5112'], team: '5112', mechanic: '1017', witness: ['1008--user'] },
      ...{ signature: signatureOf('1017'), seal: seals[1]?.icon, creator: '郑海波' },
    },
  ],
})

/** What an inspector signs for before a crane or a hoist works. */
export default {
  id: 'machineCheck',
  fullName: '机械检查',
  webType: 2,
  isApproved: true,
  form: {
    fields: [
      box('tab', [machine, check, mending, people], {
        config: { active: 'machine' },
        on: {
          tabClick: `(form) => {
            if (form.data === 'people' && !form.formData.state) form.onlineUtils.toast('请先评定整体状况')
          }`,
        },
      }),
    ],
    funcs: {
      onLoad: "(form) => form.setDisabled('inspector', !!form.formData.id)",
      afterSubmit: "(form) => form.onlineUtils.toast('请把色标贴在设备上')",
    },
  },
  columns: [
    ...['machine', 'building', 'day', 'state', 'wear', 'score', 'inspector', 'seal'],
    ...['way', 'spare', 'supplier', 'result', 'wear', 'papers'].map((column) => `repairs-${column}`),
    ...['team', 'mechanic', 'signature', 'seal'].map((column) => `repairers-${column}`),
  ],
  records: checks.map(([days, machine, state, wear, fault, findings], index) => {
    // One moment serves the whole record: its midnight is the day of the check, its text the time
    // of registration, and the repair takes it as it is.
    const at = ago({ days })
    // The score is worked out as in the form's expression, so both have to change together: the
    // second check gives 3 × 20 − 25 ÷ 5 = 55. For machines other than 'SJ-02' the last spread
    // gets false, which adds no keys. Inside this callback, machine is the code from the tuple and
    // hides the pane of the same name.
    const record = newRecord(
      {
        ...{ machine, day: new Date(at).setHours(0, 0, 0, 0), begin: '08:30', end: '09:15', minutes: 45 },
        ...{ state, wear, score: state * 20 - wear / 5, fault, findings, tag: '#0e8043' },
        ...{
          checked: ['安全装置', '钢丝绳', '基础'],
          building: '1号楼',
          inspector: '1008',
          told: ['1001--user'],
        },
        ...{ creator: '郑海波', created: timeText(at), position: '安全总监' },
        ...{ signature: signatureOf('1008'), seal: seals[1]?.icon },
        ...(machine === 'SJ-02' && mended(at)),
      },
      '1008',
      at,
    )
    // The latest one waits for its approval.
    return { ...record, flowState: index ? 1 : 3 }
  }),
} satisfies Model
