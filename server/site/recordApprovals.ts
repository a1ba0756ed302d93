// These were there first, whichever part of the site is opened first.
import './approvalSamples.ts'
import { approvals, awaited, decide, fileApproval, type Choice } from './approvals.ts'
import type { ModelRecord } from './modelRecords.ts'
import { models, type Model } from './models.ts'
import { personOf, type Person } from './people.ts'

/** Sends a record on its way, if those of its form have to be approved; a corrected one once more. */
export function fileRecord(
  { id, fullName, isApproved }: Model,
  record: ModelRecord,
  applicant: Person,
  choice: Choice,
  past?: number,
) {
  if (!isApproved) return undefined
  const about = {
    formId: id,
    mainId: record.id,
    title: fullName,
    // Nothing has been decided yet, but it is under review.
    changed: (state: number) => void (record.flowState = state || 3),
  }
  const earlier = approvals.find(({ recordId }) => recordId === record.flowId)
  const approval = fileApproval({ applicant, record: about }, choice, { earlier, past })
  record.flowId = approval.recordId
  return approval
}

/** A record was deleted, and nobody has to decide about it any more. */
export function forgetRecord({ flowId }: ModelRecord) {
  const at = approvals.findIndex(({ recordId }) => recordId === flowId)
  if (at >= 0) approvals.splice(at, 1)
}

/** The records that were there when the site opened get to the state in which they are listed. */
for (const model of models) {
  for (const record of model.records) {
    const { flowState, creatorUserId, creatorTime } = record
    const applicant = personOf(creatorUserId)
    if (!flowState || !applicant) continue
    const past = new Date(creatorTime.replaceAll('-', '/')).getTime()
    const reviewer = applicant.id === '1002' ? '1008' : '1002'
    const approval = fileRecord(model, record, applicant, { 701: { users: [reviewer], copies: [] } }, past)
    if (!approval || flowState === 3) continue
    if (flowState === 4) decide(approval, applicant, { status: 4, remarks: '填错了', past })
    for (let [next] = awaited(approval); next; [next] = awaited(approval)) {
      const remarks = flowState === 2 ? '照片看不清，请补拍' : ''
      decide(approval, next, { status: flowState, remarks, past })
    }
  }
}
approvals.sort((one, other) => other.at - one.at)
