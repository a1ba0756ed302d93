/*
 * Describes the forms of the office's approvals as data and finds them by id. The shared pieces at
 * the top are built once at load and reused by the kinds; kindOf picks a kind, and fieldsOf lays
 * the filled-in values over copies of its fields. The flow of an approval hangs on this data,
 * since flowOf picks the steps by examineId and reads values by field name. companyRecords stands
 * apart: it lists what linking fields can choose from, under their formType.
 */
import type { WkFormField } from '@/utils/api/officeApprovals'

/** What the office decides about, with its form. */
export interface ApprovalKind {
  /**
   * Decides the flow: flowOf has a case for each of 2, 4, 5, 6 and 7, while 1 takes its default of
   * a single step.
   */
  examineId: string
  examineName: string
  /** The icon's class and the tile's colour. */
  examineIcon?: string
  /**
   * Templates shared by all approvals of the kind. fieldsOf copies them one level deep and keeps
   * the template's value on undefined or null, while an empty string or 0 counts as filled in.
   */
  fields: WkFormField[]
  /** The names of the fields that the way of the approval depends on. */
  conditions?: string[]
}

/**
 * Counts up at load in the order in which the calls run, so a new field shifts the ids of those
 * built after it. fieldsOf doesn't mind, as it goes by fieldName.
 */
let lastField = 7000
type More = Partial<WkFormField>
const field = (name: string, formType: string, fieldName: string, more: More = {}): WkFormField => ({
  fieldId: String(++lastField),
  fieldName,
  name,
  formType,
  type: 1,
  fieldType: 0,
  value: '',
  defaultValue: '',
  setting: [],
  isNull: 0,
  show: true,
  ...more,
})
/**
 * Here 1 goes with a required field, though the name isNull suggests the reverse.
 */
const must: More = { isNull: 1 }

/**
 * One object serves every kind below, so its id is the same in each, and changing it in place
 * would change all the forms.
 */
const reason = field('事由', 'textarea', 'content', must)
const times = [
  field('开始时间', 'datetime', 'startTime', must),
  field('结束时间', 'datetime', 'endTime', must),
]

/**
 * The columns of the table travel in its defaultValue. As arguments they are built before the
 * table itself, so they take the ids 7004 to 7007 and the table gets 7008.
 */
const materials = field('物资明细', 'detail_table', 'items', {
  remark: '增加物资',
  defaultValue: [
    field('名称', 'text', 'name', must),
    field('单位', 'select', 'unit', { setting: ['吨', '立方米', '个', '其他'] }),
    field('数量', 'number', 'amount', { ...must, minNumRestrict: 1, maxNumRestrict: 100_000 }),
    field('单价', 'floatnumber', 'price', { precisions: 2 }),
  ],
})

const tags = [
  {
    name: '紧急程度',
    labelList: [
      { name: '加急', color: '#d92d32' },
      { name: '普通', color: '#0e8043' },
    ],
  },
  {
    name: '费用',
    labelList: [
      { name: '预算内', color: '#1c6fdc' },
      { name: '预算外', color: '#b45309' },
    ],
  },
]

/**
 * A fieldName must be unique within its kind, because it is the key of the filled-in values. For
 * leave, flowOf reads days and adds a second step above 3: 5 days want two decisions, 3 days one.
 * The serial_number of a payment is written by fileApproval, from the approval's id and the first
 * four characters of the filing time.
 */
export const approvalKinds: ApprovalKind[] = [
  { examineId: '1', examineName: '普通审批', fields: [reason] },
  {
    examineId: '2',
    examineName: '请假',
    examineIcon: 'wk wk-leave,#0e8043',
    conditions: ['days'],
    fields: [
      field('说明', 'desc_text', 'about', { defaultValue: '超过三天的请假，还需要公司领导同意。' }),
      field('类型', 'select', 'typeName', { ...must, setting: ['事假', '病假', '年假', '婚假', '其他'] }),
      ...times,
      field('天数', 'floatnumber', 'days', { ...must, precisions: 1, minNumRestrict: 0.5 }),
      reason,
      field('紧急联系电话', 'mobile', 'mobile'),
      field('本人签名', 'handwriting_sign', 'sign'),
    ],
  },
  {
    examineId: '4',
    examineName: '加班',
    examineIcon: 'wk wk-overtime,#5b4ac9',
    fields: [
      field('加班时间', 'date_interval', 'span', must),
      field('加班人员', 'user', 'people', must),
      field('所在部门', 'structure', 'department'),
      field('作业内容', 'checkbox', 'works', {
        ...must,
        setting: ['混凝土浇筑', '钢筋绑扎', '材料卸车', '其他'],
      }),
      field('作业地点', 'location', 'place'),
      reason,
    ],
  },
  {
    examineId: '5',
    examineName: '付款',
    examineIcon: 'wk wk-expense,#b45309',
    fields: [
      field('付款信息', 'field_group', 'group1'),
      field('单号', 'serial_number', 'number'),
      field('费用类别', 'category', 'category', must),
      field('收款单位', 'customer', 'customer', must),
      field('联系人', 'contacts', 'contacts'),
      field('合同', 'contract', 'contract'),
      field('金额（元）', 'floatnumber', 'money', { ...must, precisions: 2 }),
      field('占合同比例', 'percent', 'share', { precisions: 2, maxNumRestrict: 100 }),
      field('付款日期', 'date', 'day', must),
      field('关联业务', 'field_group', 'group2'),
      field('商机', 'business', 'business'),
      field('销售阶段', 'business_type', 'stage', {
        setting: [
          { flowId: 'f1', flowName: '洽谈' },
          { flowId: 'f2', flowName: '签约' },
        ],
      }),
      field('商机状态', 'business_status', 'state', {
        setting: [
          { settingId: 's1', settingName: '进行中' },
          { settingId: 's2', settingName: '已结算' },
        ],
      }),
      field('回款计划', 'receivables_plan', 'plan'),
      field('标签', 'field_tag', 'tags', { setting: tags }),
      field('收款单位网址', 'website', 'website'),
      field('收款单位邮箱', 'email', 'email'),
      reason,
    ],
  },
  {
    examineId: '6',
    examineName: '采购',
    examineIcon: 'wk wk-material,#1c6fdc',
    fields: [
      field('采购负责人', 'single_user', 'buyer', must),
      materials,
      field('送货地址', 'map_address', 'address', must),
      field('紧急程度', 'field_attention', 'urgency', { defaultValue: 3 }),
      field('报价单', 'file', 'quotes'),
      reason,
    ],
  },
  {
    examineId: '7',
    examineName: '用印',
    examineIcon: 'wk wk-seal,#d92d32',
    fields: [
      field('印章', 'select', 'seal', { ...must, setting: ['公章', '项目章', '合同章'] }),
      field('用途', 'label', 'use', { ...must, setting: ['合同', '报验', '证明'] }),
      field('份数', 'number', 'copies', { ...must, minNumRestrict: 1, maxNumRestrict: 50, defaultValue: 1 }),
      field('带出办公室', 'boolean_value', 'outside'),
      field('使用地点', 'position', 'region', { precisions: 1 }),
      reason,
    ],
  },
]

/**
 * Numbers work too: 7 finds the kind '7'. An id that isn't listed gives undefined, which
 * fileApproval would send through the flow of a record.
 */
export const kindOf = (examineId: unknown) => approvalKinds.find((one) => one.examineId === String(examineId))

/** The fields of a kind, with the values that were filled in. */
export const fieldsOf = ({ fields }: ApprovalKind, values: Record<string, unknown> = {}): WkFormField[] =>
  fields.map((one) => ({ ...one, value: values[one.fieldName] ?? one.value }))

/** What fields can be linked to, by their kind. */
export const companyRecords: Record<string, Record<string, unknown>[] | undefined> = {
  category: [
    { categoryId: 'c1', name: '材料款' },
    { categoryId: 'c2', name: '劳务费' },
    { categoryId: 'c3', name: '机械租赁' },
  ],
  customer: [
    { customerId: 'k1', customerName: '青石混凝土有限公司' },
    { customerId: 'k2', customerName: '松枝建材经营部' },
  ],
  contacts: [{ contactsId: 'l1', contactsName: '贺经理' }],
  contract: [
    { contractId: 'h1', num: 'HT-2026-018' },
    { contractId: 'h2', num: 'HT-2026-023' },
  ],
  business: [{ businessId: 'b1', businessName: '梧桐里二期' }],
  receivables_plan: [{ receivablesPlanId: 'p1', num: '第一期' }],
}
