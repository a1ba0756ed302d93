/*
 * Answers the requests about approvals: which forms there are, filing one, deciding or withdrawing
 * it, and the lists of what somebody initiated, has to decide or got a copy of. The handlers work
 * on the one `approvals` array of the site module, so a change made by one request shows in the
 * next. Lookups at the top turn an unknown id into a refusal, and the code after them relies on
 * `refuse` not returning. The `/oa-api` and `/erp-api` paths share one audit and one way of
 * building lists.
 */
import type {
  ErpAuditExamine,
  ExamineListItem,
  MyInitiate,
  PreviewFiledName,
  QueryExamineRecordList,
} from '@/utils/api/approvals'
import type {
  GetField,
  OaExamineList,
  OaPreviewExamineFlow,
  OaQueryExamineRecordLog,
  QueryExamineInfo,
  QueryField,
  QueryFieldOptions,
} from '@/utils/api/officeApprovals'
import type { reqExamineInfo } from '@/utils/api/workbench'
import {
  answers,
  numberOf,
  recordOf,
  recordsOf,
  refuse,
  slice,
  textOf,
  type Ask,
  type ReplyTo,
} from '../answers.ts'
import { approvalFiles, shownFiles } from '../site/approvalFiles.ts'
import { approvalKinds, companyRecords, fieldsOf, kindOf } from '../site/approvalForms.ts'
import {
  approvals,
  auditInfoOf,
  awaited,
  canWithdraw,
  choiceOf,
  copiesOf,
  decide,
  fileApproval,
  flowOf,
  previewOf,
  titleOf,
  type Approval,
} from '../site/approvals.ts'
import '../site/approvalSamples.ts'
import { officePerson, personOf, type Person } from '../site/people.ts'
import { timeText } from '../site/time.ts'

/**
 * An approval goes by two ids. Forms, details and deletion name it by `id`, while audits and logs
 * name it by `recordId` through the next lookup, so the two must not be swapped.
 */
const found = (id: unknown) => approvals.find((one) => one.id === textOf(id)) ?? refuse('审批不存在')
const foundRecord = (id: unknown) =>
  approvals.find((one) => one.recordId === textOf(id)) ?? refuse('审批不存在')
const foundKind = (id: unknown) => kindOf(id) ?? refuse('审批类型不存在')
/**
 * An approval may lack a kind, and the pages that show a form can't do without one, so it counts
 * as not found here. The result is a shallow copy: good for reading, but setting a field on it
 * would not reach the stored approval.
 */
const ofOffice = (id: unknown) => {
  const approval = found(id)
  return { ...approval, kind: approval.kind ?? refuse('审批不存在') }
}

/** Those who were named in a form, as they are by now. */
const peopleIn = (value: unknown) =>
  recordsOf(value).flatMap(({ userId }) => {
    // Somebody whom `personOf` does not know is left out, because `flatMap` drops the empty array.
    const person = personOf(userId)
    return person ? officePerson(person) : []
  })

/**
 * Builds one list row in two shapes. An approval with a `record` is named by the record's own ids,
 * with `id` being its `mainId`; another one is named by `oaExamineId`, and its `recordId` travels
 * as `examineRecordId`.
 */
const rowOf = (approval: Approval): ExamineListItem => {
  const { id, recordId, kind, record, applicant, values, at, status } = approval
  return {
    examineStatus: status,
    content: textOf(values.content),
    title: titleOf(approval),
    examineName: titleOf(approval),
    createTime: timeText(at),
    createUser: officePerson(applicant),
    ...(record
      ? { id: record.mainId, recordId, formId: record.formId, mainId: record.mainId }
      : {
          oaExamineId: id,
          type: 0,
          examineId: kind?.examineId,
          examineRecordType: 'OA',
          examineRecordId: recordId,
        }),
  }
}

/**
 * Cuts one page out of rows that are already filtered. `lastPage` compares the rows covered so far
 * with all of them: with 32 rows and a limit of 15, page 2 covers 30 and is not the last, page 3
 * covers 45 and is.
 */
function listOf(rows: readonly Approval[], ask: Record<string, unknown>) {
  // The default stands before the spread, so a `pageSize` in the request replaces it.
  const limited = { pageSize: 15, ...ask }
  return {
    list: slice(rows, limited).map(rowOf),
    lastPage: numberOf(ask.page, 1) * numberOf(ask.limit, 15) >= rows.length,
  }
}

/** The waiting ones include those under way. */
const isOfStatus = (approval: Approval, wanted: string) =>
  !wanted || (wanted === '0' ? [0, 3].includes(approval.status) : String(approval.status) === wanted)

/**
 * Applicants are compared as objects, so this needs `me` to be the same object that the approval
 * holds. A criterion left out lets everything pass, which is how the statistics count all with
 * `{}`. With a category given, approvals without a kind drop out.
 */
const initiated = (me: Person, { status, categoryId }: Record<string, unknown>) =>
  approvals
    .filter(({ applicant }) => applicant === me)
    .filter(
      (one) => isOfStatus(one, textOf(status)) && (!categoryId || one.kind?.examineId === textOf(categoryId)),
    )

/**
 * Looks for 1 or 2 in the log, the two statuses that `audit` takes from an approver, so one's own
 * withdrawal does not count. An approval comes once, however often the person decided in it. The
 * waiting list shows these when it is asked for status 2.
 */
const decidedBy = (me: Person) =>
  approvals.filter(({ log }) =>
    log.some(({ person, status }) => person === me && (status === 1 || status === 2)),
  )
/**
 * Rests on `awaited`, just as the check in `audit` does, so what is listed here is also what the
 * person may decide.
 */
const waiting = (me: Person) => approvals.filter((one) => awaited(one).includes(me))
const copied = (me: Person) => approvals.filter((one) => copiesOf(one).includes(me))

/**
 * The one rule for both filing again and deleting: only the applicant may, and only in status 2 or
 * 4, the latter being the withdrawal in `audit`. While an approval is under way or passed, neither
 * is possible.
 */
const changeable = (approval: Approval, me: Person) =>
  approval.applicant === me && [2, 4].includes(approval.status)

/**
 * Takes a decision for both API families. Status 4 is the withdrawal, which `canWithdraw` judges;
 * 1 and 2 are decisions, open only to those whose turn it is.
 */
function audit({ me, body }: Ask) {
  const approval = foundRecord(body.recordId)
  const status = numberOf(body.status)
  // Any other status, such as 0 or 3, comes out false and is refused like a turn that has passed.
  const allowed =
    status === 4 ? canWithdraw(approval, me) : [1, 2].includes(status) && awaited(approval).includes(me)
  if (!allowed) refuse('该审批已处理')
  // Only status 1 may go without remarks; a withdrawal needs them as well. Both checks come before
  // `decide`, so a refused request changes nothing.
  if (status !== 1 && !textOf(body.remarks)) refuse('请填写审核意见')
  decide(approval, me, { status, remarks: textOf(body.remarks), next: personOf(textOf(body.nextUserId)) })
}

/**
 * The numbers in the statistics come from the same three functions as the lists, so a badge and
 * the list behind it agree. Change the rule in the function and not in one of the handlers.
 */
export default answers({
  'POST /oa-api/examines/queryList/0': (): ReplyTo<typeof OaExamineList> => ({
    list: approvalKinds.map(({ examineId, examineName, examineIcon }) => ({
      examineId,
      examineName,
      examineIcon,
    })),
  }),
  'POST /erp-api/setting/examine/statistics': ({ me }): ReplyTo<typeof reqExamineInfo> => [
    { key: '待我审批', strValue: String(waiting(me).length) },
    { key: '我发起的', strValue: String(initiated(me, {}).length) },
    { key: '抄送我的', strValue: String(copied(me).length) },
  ],

  'POST /oa-api/oaExamineField/queryField/:id': ({ params }): ReplyTo<typeof QueryField> =>
    fieldsOf(foundKind(params.id)).map((field) => [field]),
  'POST /oa-api/oaExamineField/queryOptions/:kind': ({ params }): ReplyTo<typeof QueryFieldOptions> =>
    companyRecords[params.kind ?? ''] ?? [],
  'POST /oa-api/examines/previewFiledName': ({ body }): ReplyTo<typeof PreviewFiledName> => {
    // Names the fields that the kind lists as conditions. A kind without conditions gives an empty
    // list.
    const { fields, conditions = [] } = foundKind(body.examineId)
    return fields
      .filter(({ fieldName }) => conditions.includes(fieldName))
      .map(({ fieldId, fieldName }) => ({ fieldId: String(fieldId), fieldName }))
  },
  'POST /oa-api/examines/previewExamineFlow': ({ me, body }): ReplyTo<typeof OaPreviewExamineFlow> => ({
    status: 1,
    examineFlowList: previewOf(flowOf(foundKind(body.examineId).examineId, me, recordOf(body.dataMap))),
  }),
  'POST /oa-api/oaExamine/setOaExamine': ({ me, body }) => {
    const { categoryId, examineId, batchId } = recordOf(body.oaExamine)
    // Turns the sent fields into an object keyed by field name. Should a name come twice, the
    // later value stays.
    const values = Object.fromEntries(
      recordsOf(body.field).map(({ fieldName, value }) => [textOf(fieldName), value]),
    )
    // An `examineId` means that an earlier approval is filed again. An unknown one is refused and
    // does not quietly start a new approval.
    const earlier = examineId ? found(examineId) : undefined
    if (earlier && !changeable(earlier, me)) refuse('当前状态不能修改')
    // An approval filed again keeps its kind, and `categoryId` is then not even looked up; it
    // matters only for a new one.
    const sheet = {
      applicant: me,
      kind: earlier?.kind ?? foundKind(categoryId),
      values,
      batchId: textOf(batchId),
    }
    return fileApproval(sheet, choiceOf(body.examineFlowData), { earlier }).id
  },

  'POST /oa-api/oaExamine/queryOaExamineInfo/:id': ({ params }): ReplyTo<typeof QueryExamineInfo> => {
    const { kind, status, recordId, applicant, at, batchId, values } = ofOffice(params.id)
    // Testing `batchId` first keeps an approval without a batch from picking up files whose batch
    // is just as empty.
    const files = approvalFiles.filter((one) => batchId && one.batchId === batchId)
    // The value is a path through the categories, and its last item is the chosen one: `['3',
    // '31']` looks up `'31'`. A value that is no array compares as `false`, matches nothing and
    // leaves the name undefined.
    const category = companyRecords.category?.find(
      ({ categoryId }) => categoryId === (Array.isArray(values.category) && values.category.at(-1)),
    )
    return {
      examineStatus: status,
      categoryTitle: kind.examineName,
      categoryId: kind.examineId,
      examineRecordId: recordId,
      createUser: officePerson(applicant),
      createTime: timeText(at),
      batchId,
      img: shownFiles(files.filter(({ isPicture }) => isPicture)),
      file: shownFiles(files.filter(({ isPicture }) => !isPicture)),
      examineTravelList: [],
      categoryName: category && textOf(category.name),
    }
  },
  'POST /oa-api/oaExamine/getField': ({ body }): ReplyTo<typeof GetField> => {
    // Fields that hold people get their value looked up again on each request; the other fields go
    // out as `fieldsOf` gives them.
    const { kind, values } = ofOffice(body.examineId)
    return fieldsOf(kind, values).map((field) =>
      ['user', 'single_user'].includes(field.formType) ? { ...field, value: peopleIn(field.value) } : field,
    )
  },
  'POST /oa-api/oaExamine/deleteOaExamine': ({ me, body }) => {
    const approval = found(body.examineId)
    if (!changeable(approval, me)) refuse('当前状态不能删除')
    // Removes it from the shared array in place, so every module that imports the array sees it
    // gone. `indexOf` needs the stored object itself, which `found` returns. With a copy from
    // `ofOffice` it would give -1, and `splice` would take the last approval instead.
    approvals.splice(approvals.indexOf(approval), 1)
  },
  'POST /oa-api/examineRecord/auditExamine': audit,
  'POST /erp-api/examineRecord/auditExamine': (ask): ReplyTo<typeof ErpAuditExamine> => audit(ask),
  'POST /oa-api/examineRecord/queryExamineRecordLog': ({ body }): ReplyTo<typeof OaQueryExamineRecordLog> =>
    foundRecord(body.recordId).log.map(({ person, status, order, remarks, at }) => ({
      examineStatus: status,
      orderId: order,
      examineTime: timeText(at),
      examineUserName: person.name,
      remarks,
    })),
  'POST /erp-api/examineRecord/queryExamineRecordList': ({
    me,
    body,
  }): ReplyTo<typeof QueryExamineRecordList> => auditInfoOf(foundRecord(body.recordId), me),

  'POST /oa-api/oaExamine/myInitiate': ({ me, body }): ReplyTo<typeof MyInitiate> =>
    listOf(initiated(me, body), body),
  'POST /erp-api/myExamine/myInitiate': ({ me, body }): ReplyTo<typeof MyInitiate> =>
    listOf(initiated(me, body), body),
  'POST /erp-api/myExamine/waitingList': ({ me, body }) =>
    listOf(numberOf(body.status) === 2 ? decidedBy(me) : waiting(me), body),
  'POST /erp-api/myExamine/ccList': ({ me, body }) => listOf(copied(me), body),
})
