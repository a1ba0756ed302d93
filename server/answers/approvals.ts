import type { reqExamineInfo } from '@/utils/api/workbench'
import type { ExamineFlowStep } from '@/utils/api/approvals'
import type {
  ExamineInfo,
  OaExamineList,
  QueryField,
  OaPreviewExamineFlow,
  GetField,
  OaQueryExamineRecordLog,
  OaMyInitiate,
} from '@/utils/api/officeApprovals'
import { answers, numberOf, recordOf, recordsOf, refuse, slice, textOf, type ReplyTo } from '../answers.ts'
import { plain } from '../plain.ts'
import {
  approvalKinds,
  approvals,
  canWithdraw,
  deciderAt,
  decide,
  fieldsOf,
  file,
  kindOf,
  passes,
  stepNames,
  waitsFor,
  type Approval,
} from '../site/approvals.ts'
import type { Person } from '../site/people.ts'
import { remind } from '../site/reminders.ts'
import { timeText } from '../site/time.ts'

const found = (id: unknown) => approvals.find((one) => one.id === textOf(id)) ?? refuse('审批不存在')
const foundRecord = (id: unknown) =>
  approvals.find((one) => one.recordId === textOf(id)) ?? refuse('审批不存在')
const foundKind = (id: unknown) => kindOf(id) ?? refuse('审批类型不存在')

const user = ({ id, name, avater }: Person) => ({ userId: id, realname: name, userName: name, img: avater })

/** The steps; of an approval under way also who has decided, and when. */
const stepsOf = (approval?: Approval): ExamineFlowStep[] =>
  stepNames.map((name, at) => {
    const decider = deciderAt(at)
    const decision = approval?.log.filter(({ status }) => status === 1 || status === 2)[at]
    const examineTime = decision ? timeText(decision.at) : ''
    return {
      flowId: String(701 + at),
      name,
      examineType: 1,
      type: 1,
      userList: decider ? [{ ...user(decider), examineTime }] : [],
      ccUserList: [],
      examineStatus: decision?.status ?? (approval && passes(approval) === at ? 3 : 0),
    }
  })

const rowOf = ({ id, recordId, kind, applicant, values, at, status }: Approval) => ({
  examineStatus: status,
  content: textOf(values.content),
  title: kind.examineName,
  examineName: kind.examineName,
  createTime: timeText(at),
  createUser: user(applicant),
  oaExamineId: id,
  type: 0,
  examineId: kind.examineId,
  examineRecordType: 'OA',
  examineRecordId: recordId,
})

function listOf(rows: readonly Approval[], ask: Record<string, unknown>) {
  const limited = { pageSize: 15, ...ask }
  return {
    list: slice(rows, limited).map(rowOf),
    lastPage: numberOf(ask.page, 1) * numberOf(ask.limit, 15) >= rows.length,
  }
}

/** The waiting ones include those under way. */
const isOfStatus = (approval: Approval, wanted: string) =>
  !wanted || (wanted === '0' ? [0, 3].includes(approval.status) : String(approval.status) === wanted)

const initiated = (me: Person, { status, categoryId }: Record<string, unknown>) =>
  approvals
    .filter(({ applicant }) => applicant === me)
    .filter(
      (one) => isOfStatus(one, textOf(status)) && (!categoryId || one.kind.examineId === textOf(categoryId)),
    )

const decidedBy = (me: Person) =>
  approvals.filter(({ log }) =>
    log.some(({ person, status }) => person === me && (status === 1 || status === 2)),
  )

/** Tells whoever has to decide next. */
function remindNext(approval: Approval) {
  const { id, recordId, kind, applicant, status } = approval
  const decider = deciderAt(passes(approval))
  if (!decider || !waitsFor(approval, decider)) return
  const text = `<p>${plain(applicant.name)}的${kind.examineName}等待您审批。</p>`
  remind(decider, 'ApprovalReminder', { text, mainId: id, recordId, examineStatus: status })
}

function send(...sheet: Parameters<typeof file>): string {
  const approval = file(...sheet)
  remindNext(approval)
  return approval.id
}

const waiting = (me: Person) => approvals.filter((one) => waitsFor(one, me))

export default answers({
  'POST /oa-api/examines/queryList/0': (): ReplyTo<typeof OaExamineList> => ({
    list: approvalKinds.map(({ rows: _, ...kind }) => kind),
  }),
  'POST /erp-api/setting/examine/statistics': ({ me }): ReplyTo<typeof reqExamineInfo> => [
    { key: '待我审批', strValue: String(waiting(me).length) },
    { key: '我发起的', strValue: String(initiated(me, {}).length) },
    { key: '抄送我的', strValue: '0' },
  ],

  'POST /oa-api/oaExamineField/queryField/:id': ({ params }): ReplyTo<typeof QueryField> =>
    fieldsOf(foundKind(params.id)).map((field) => [field]),
  'POST /oa-api/examines/previewFiledName': () => [],
  'POST /oa-api/examines/previewExamineFlow': (): ReplyTo<typeof OaPreviewExamineFlow> => ({
    status: 1,
    examineFlowList: stepsOf(),
  }),
  'POST /oa-api/oaExamine/setOaExamine': ({ me, body }) => {
    const { categoryId, examineId } = recordOf(body.oaExamine)
    const values = Object.fromEntries(
      recordsOf(body.field).map(({ fieldName, value }) => [textOf(fieldName), value]),
    )
    if (!examineId) return send(foundKind(categoryId), me, values)
    const approval = found(examineId)
    if (approval.applicant !== me || ![2, 4].includes(approval.status)) refuse('当前状态不能修改')
    approvals.splice(approvals.indexOf(approval), 1)
    return send(approval.kind, me, values)
  },

  'POST /oa-api/oaExamine/queryOaExamineInfo/:id': ({ params }): ExamineInfo => {
    const { kind, status, recordId, applicant, at } = found(params.id)
    return {
      examineStatus: status,
      categoryTitle: kind.examineName,
      categoryId: kind.examineId,
      examineRecordId: recordId,
      createUser: user(applicant),
      createTime: timeText(at),
    }
  },
  'POST /oa-api/oaExamine/getField': ({ body }): ReplyTo<typeof GetField> => {
    const { kind, values } = found(body.examineId)
    return fieldsOf(kind, values)
  },
  'POST /oa-api/oaExamine/deleteOaExamine': ({ me, body }) => {
    const approval = found(body.examineId)
    if (approval.applicant !== me || ![2, 4].includes(approval.status)) refuse('当前状态不能删除')
    approvals.splice(approvals.indexOf(approval), 1)
  },
  'POST /oa-api/examineRecord/auditExamine': ({ me, body }) => {
    const approval = foundRecord(body.recordId)
    const status = numberOf(body.status)
    const allowed =
      status === 4 ? canWithdraw(approval, me) : [1, 2].includes(status) && waitsFor(approval, me)
    if (!allowed) refuse('该审批已处理')
    decide(approval, me, status, textOf(body.remarks))
    remindNext(approval)
  },
  'POST /oa-api/examineRecord/queryExamineRecordLog': ({ body }): ReplyTo<typeof OaQueryExamineRecordLog> =>
    foundRecord(body.recordId).log.map(({ person, status, remarks, at }, order) => ({
      examineStatus: status,
      orderId: order,
      examineTime: timeText(at),
      examineUserName: person.name,
      remarks,
    })),

  'POST /erp-api/examineRecord/queryExamineRecordList': ({ me, body }) => {
    const approval = foundRecord(body.recordId)
    return {
      examineFlowList: stepsOf(approval),
      isCheck: Number(waitsFor(approval, me)),
      isRecheck: Number(canWithdraw(approval, me)),
      examineType: 1,
    }
  },
  'POST /oa-api/oaExamine/myInitiate': ({ me, body }): ReplyTo<typeof OaMyInitiate> =>
    listOf(initiated(me, body), body),
  'POST /erp-api/myExamine/myInitiate': ({ me, body }) => listOf(initiated(me, body), body),
  'POST /erp-api/myExamine/waitingList': ({ me, body }) =>
    listOf(numberOf(body.status) === 2 ? decidedBy(me) : waiting(me), body),
  'POST /erp-api/myExamine/ccList': ({ body }) => listOf([], body),
})
