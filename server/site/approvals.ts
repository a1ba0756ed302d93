import { personOf, type Person } from './people.ts'
import { ago } from './time.ts'

type FieldRow = [name: string, formType: string, fieldName: string, required?: 1, options?: string]

interface Kind {
  examineId: string
  examineName: string
  /** The icon's class and the tile's colour. */
  examineIcon?: string
  rows: FieldRow[]
}

const kind = (examineId: string, examineName: string, examineIcon: string, ...rows: FieldRow[]): Kind => ({
  examineId,
  examineName,
  ...(examineIcon && { examineIcon }),
  rows: [...rows, ['备注', 'textarea', 'remark']],
})

const reason: FieldRow = ['事由', 'textarea', 'content', 1]
const times: FieldRow[] = [
  ['开始时间', 'datetime', 'startTime', 1],
  ['结束时间', 'datetime', 'endTime', 1],
]

/** What the office decides about, each with its form. */
export const approvalKinds: Kind[] = [
  kind('1', '普通审批', '', reason),
  kind(
    '2',
    '请假',
    'wk wk-leave,#0e8043',
    ['类型', 'select', 'typeName', 1, '事假,病假,年假,婚假'],
    ...times,
    reason,
  ),
  kind('3', '出差', 'wk wk-trip,#1c6fdc', ['目的地', 'text', 'place', 1], ...times, reason),
  kind('4', '加班', 'wk wk-overtime,#5b4ac9', ...times, reason),
  kind('5', '报销', 'wk wk-expense,#b45309', ['金额', 'floatnumber', 'money', 1], reason),
  kind(
    '6',
    '领料',
    'wk wk-material,#1c6fdc',
    ['材料', 'text', 'material', 1],
    ['数量', 'number', 'amount', 1],
    reason,
  ),
  kind('7', '用印', 'wk wk-seal,#d92d32', ['印章', 'select', 'seal', 1, '公章,项目章,合同章'], reason),
]

export const kindOf = (examineId: unknown) => approvalKinds.find((one) => one.examineId === String(examineId))

/** The fields of a kind as the forms take them, with the values that were filled in. */
export const fieldsOf = ({ examineId, rows }: Kind, values: Record<string, unknown> = {}) =>
  rows.map(([name, formType, fieldName, required, options], at) => ({
    fieldId: `${examineId}0${at + 1}`,
    fieldName,
    name,
    formType,
    type: at + 1,
    fieldType: 0,
    value: values[fieldName] ?? '',
    defaultValue: '',
    setting: options?.split(',') ?? [],
    isNull: required ?? 0,
    show: true,
  }))

/** The two who decide, one after the other. */
const deciders = ['1006', '1001']
export const stepNames = ['部门负责人', '项目经理']

interface Decision {
  person: Person
  /** 6 filed it, 1 passed, 2 refused, 4 withdrew it. */
  status: number
  remarks: string
  at: number
}

export interface Approval {
  id: string
  recordId: string
  kind: Kind
  applicant: Person
  values: Record<string, unknown>
  at: number
  /** 0 waits, 3 is under way, 1 passed, 2 refused, 4 withdrawn. */
  status: number
  log: Decision[]
}

/** The newest first. */
export const approvals: Approval[] = []

let lastId = 30_000

export function file(
  kind: Kind,
  applicant: Person,
  values: Record<string, unknown>,
  at = Date.now(),
): Approval {
  const id = String(++lastId)
  const log = [{ person: applicant, status: 6, remarks: '', at }]
  const approval = { id, recordId: `R${id}`, kind, applicant, values, at, status: 0, log }
  approvals.unshift(approval)
  return approval
}

export const passes = ({ log }: Approval) => log.filter(({ status }) => status === 1).length
const isOpen = ({ status }: Approval) => status === 0 || status === 3

export const deciderAt = (step: number) => personOf(deciders[step])
export const waitsFor = (approval: Approval, person: Person) =>
  isOpen(approval) && deciderAt(passes(approval)) === person
export const canWithdraw = (approval: Approval, person: Person) =>
  isOpen(approval) && approval.applicant === person

export function decide(approval: Approval, person: Person, status: number, remarks: string, at = Date.now()) {
  approval.log.push({ person, status, remarks, at })
  approval.status = status === 1 && passes(approval) < deciders.length ? 3 : status
}

/* What lies on the tables when the site opens. */

const sheets: [
  applicant: string,
  kind: string,
  days: number,
  decisions: string,
  values: Record<string, string>,
][] = [
  ['1009', '6', 12, 'yy', { material: '对拉螺栓', amount: '1200', content: '3号楼九层墙柱使用' }],
  ['1002', '7', 9, 'yn', { seal: '项目章', content: '监理例会纪要盖章' }],
  ['1001', '3', 8, 'yy', { place: '钢结构加工厂', startTime: '08:00', endTime: '18:00', content: '看首件' }],
  ['1003', '2', 6, 'yy', { typeName: '事假', startTime: '08:00', endTime: '18:00', content: '家里收稻子' }],
  ['1016', '5', 4, 'y', { money: '860.50', content: '购买劳保手套和雨鞋' }],
  ['1012', '1', 2, 'y', { content: '申请增加两处洞口防护' }],
  ['1015', '4', 1, 'y', { startTime: '18:00', endTime: '21:30', content: '夜间浇筑测量复核' }],
  ['1001', '5', 1, '', { money: '1280.00', content: '项目部会议用餐' }],
  ['1010', '1', 0, '', { content: '裂缝观测需要借用裂缝测宽仪' }],
]
for (const [applicant, kindId, days, decisions, values] of sheets) {
  const person = personOf(applicant)
  const form = kindOf(kindId)
  if (!person || !form) continue
  const at = ago({ days, hours: 2 })
  const approval = file(form, person, values, at)
  ;[...decisions].forEach((decision, step) => {
    const decider = deciderAt(step)
    const remarks = decision === 'n' ? '请先补齐附件' : ''
    if (decider) decide(approval, decider, decision === 'n' ? 2 : 1, remarks, at + (step + 1) * 1_800_000)
  })
}
