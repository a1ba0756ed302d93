import type { ExamineFlowStep } from '@/utils/api/approvals'
import { recordOf, recordsOf, refuse, textOf } from '../answers.ts'
import { plain } from '../plain.ts'
import type { ApprovalKind } from './approvalForms.ts'
import { officePerson, personOf, type Person } from './people.ts'
import { remind, updateReminders } from './reminders.ts'
import { timeText } from './time.ts'

/* The one register of approvals: those of the office, and those that the records of forms run through. */

/** A step as its kind plans it. */
interface Step {
  name: string
  /** As the app's `ExamineFlowStep` has them. */
  examineType: number
  type: number
  chooseType?: number
  /** Who decides; where the applicant chooses, those to choose from. */
  users: Person[]
  /** Fixed copies. Without them the applicant names some. */
  copies?: Person[]
}

interface RunningStep extends Step {
  decisions: { person: Person; status: number; at: number }[]
}

interface LogEntry {
  person: Person
  /** 6 filed it, 1 passed, 2 refused, 4 withdrew it. */
  status: number
  /** The step; 0 is the applicant's. */
  order: number
  remarks: string
  at: number
}

/** The record of a form that an approval is about. */
export interface FormRecord {
  formId: string
  mainId: string
  title: string
  /** Hears each new state. */
  changed: (state: number) => void
}

export interface Approval {
  id: string
  recordId: string
  kind?: ApprovalKind
  record?: FormRecord
  applicant: Person
  values: Record<string, unknown>
  batchId: string
  at: number
  /** 0 waits, 3 is under way, 1 passed, 2 refused, 4 withdrawn. */
  status: number
  steps: RunningStep[]
  log: LogEntry[]
}

/** Whom the applicant named, by the step. */
export type Choice = Record<string, { users: string[]; copies: string[] } | undefined>

const person = (id: number) => personOf(String(id))!

/** The first of them who are not the applicant: nobody decides about their own. */
const others = (applicant: Person, count: number, ...ids: number[]) =>
  ids
    .map(person)
    .filter((one) => one !== applicant)
    .slice(0, count)

const manager = 1001
const keeper = 1002
const leaders = [manager, 1006, 1007, 1008]

/** Which way an approval goes, of a kind or of a `record`. The manager decides about most of it, the keeper of the papers about seals. */
export function flowOf(kind: string, applicant: Person, values: Record<string, unknown> = {}): Step[] {
  const superior = (name: string, ...ids: number[]) => ({
    name,
    examineType: 5,
    type: 1,
    users: others(applicant, 1, ...ids),
  })
  switch (kind) {
    case '2':
      return [
        superior('直接上级', ...leaders),
        ...(Number(values.days) > 3 ? [superior('公司领导', 1007, 1008)] : []),
      ]
    case '4':
      return [{ name: '上级审批', examineType: 2, type: 1, users: others(applicant, 1, ...leaders) }]
    case '5':
      return [
        {
          name: '财务审批',
          examineType: 3,
          type: 3,
          users: others(applicant, 3, 1006, 1007, 1008, 1023),
          copies: [person(manager)],
        },
      ]
    case '6':
      return [{ name: '采购会签', examineType: 1, type: 2, users: others(applicant, 2, manager, 1006, 1007) }]
    case '7':
      return [
        {
          name: '印章保管人',
          examineType: 4,
          type: 1,
          chooseType: 1,
          users: others(applicant, 3, keeper, 1006, 1007),
        },
      ]
    case 'record':
      return [
        {
          name: '现场复核',
          examineType: 4,
          type: 1,
          chooseType: 1,
          users: others(applicant, 3, keeper, 1008, 1012, 1010),
        },
        { name: '审批', examineType: 1, type: 1, users: others(applicant, 1, manager, 1006), copies: [] },
      ]
    default:
      return [{ name: '审批', examineType: 1, type: 1, users: others(applicant, 1, manager, keeper) }]
  }
}

const flowId = (at: number) => String(701 + at)

/** A flow as the app shows it before anything is filed. */
export const previewOf = (steps: readonly Step[]): ExamineFlowStep[] =>
  steps.map(({ name, examineType, type, chooseType, users, copies }, at) => ({
    flowId: flowId(at),
    name,
    examineType,
    type,
    chooseType,
    rangeType: examineType === 4 ? 2 : undefined,
    userList: users.map(officePerson),
    ccType: copies ? 1 : 4,
    ccUserList: (copies ?? []).map(officePerson),
  }))

/** The newest first. */
export const approvals: Approval[] = []

const isOpen = ({ status }: Approval) => status === 0 || status === 3

/** Whether a step is done, and how. */
function stateOf({ users, type, decisions }: RunningStep): 0 | 1 | 2 {
  if (decisions.some(({ status }) => status === 2)) return 2
  return decisions.length >= (type === 3 ? 1 : users.length) ? 1 : 0
}
const currentOf = (approval: Approval) =>
  isOpen(approval) ? approval.steps.find((step) => stateOf(step) === 0) : undefined

/** Who has to decide now: one after the other, or all who haven't yet. */
export function awaited(approval: Approval): Person[] {
  const step = currentOf(approval)
  if (!step) return []
  const left = step.users.filter((one) => !step.decisions.some(({ person }) => person === one))
  return step.type === 1 ? left.slice(0, 1) : left
}
export const canWithdraw = (approval: Approval, me: Person) => isOpen(approval) && approval.applicant === me

export const copiesOf = ({ steps }: Approval) => steps.flatMap(({ copies }) => copies ?? [])
export const titleOf = ({ kind, record }: Approval) => kind?.examineName ?? record?.title ?? ''

/** The steps of an approval: who has decided, and when. */
export const stepsOf = (approval: Approval): ExamineFlowStep[] =>
  previewOf(approval.steps).map((step, at) => {
    const running = approval.steps[at]!
    const halted = approval.status === 4 ? 4 : 3
    const isNow = running === approval.steps.find((one) => stateOf(one) === 0)
    return {
      ...step,
      userList: running.users.map((one) => {
        const decision = running.decisions.find(({ person }) => person === one)
        return { ...officePerson(one), examineTime: decision ? timeText(decision.at) : '' }
      }),
      examineStatus: stateOf(running) || (isNow && approval.status !== 2 ? halted : 0),
    }
  })

/** Tells whoever has to decide now, and hasn't been told. */
function remindNext(approval: Approval, before: readonly Person[] = []) {
  const { id, recordId, applicant, status, record } = approval
  const text = `<p>${plain(applicant.name)}的${plain(titleOf(approval))}等待您审批。</p>`
  const about = record ? { formId: record.formId, mainId: record.mainId } : { mainId: id }
  for (const one of awaited(approval)) {
    if (!before.includes(one))
      remind(one, 'ApprovalReminder', { text, ...about, recordId, examineStatus: status })
  }
}

function turn(approval: Approval, status: number) {
  approval.status = status
  approval.record?.changed(status)
  updateReminders(approval.recordId, status)
}

/** The steps with the people whom the applicant named. */
const started = (steps: readonly Step[], choice: Choice): RunningStep[] =>
  steps.map((step, at) => {
    const { users = [], copies = [] } = choice[flowId(at)] ?? {}
    const named = step.users.filter(({ id }) => users.includes(id))
    if (step.examineType === 4 && !named.length) refuse('请完善审批信息')
    return {
      ...step,
      users: step.examineType === 4 ? named : step.users,
      copies: step.copies ?? copies.flatMap((id) => personOf(id) ?? []),
      decisions: [],
    }
  })

let lastId = 30_000
type Sheet = Pick<Approval, 'applicant'> & Partial<Pick<Approval, 'kind' | 'record' | 'values' | 'batchId'>>

/** Files an approval, or an earlier one once more. Nobody is reminded of what happened in the `past`. */
export function fileApproval(
  { applicant, kind, record, values = {}, batchId = '' }: Sheet,
  choice: Choice = {},
  { earlier, past }: { earlier?: Approval; past?: number } = {},
): Approval {
  const at = past ?? Date.now()
  const steps = started(flowOf(kind?.examineId ?? 'record', applicant, values), choice)
  const id = earlier?.id ?? String(++lastId)
  for (const { formType, fieldName } of kind?.fields ?? [])
    if (formType === 'serial_number') values[fieldName] = `${id}-${timeText(at).slice(0, 4)}`
  const log = [...(earlier?.log ?? []), { person: applicant, status: 6, order: 0, remarks: '', at }]
  const approval = {
    id,
    recordId: earlier?.recordId ?? `R${id}`,
    kind,
    record,
    applicant,
    values,
    batchId,
    at,
    status: 0,
    steps,
    log,
  }
  if (earlier) approvals.splice(approvals.indexOf(earlier), 1)
  approvals.unshift(approval)
  turn(approval, 0)
  if (!past) remindNext(approval)
  return approval
}

interface Verdict {
  status: number
  remarks?: string
  /** Who decides after this one. */
  next?: Person
  past?: number
}

/** Passes, refuses or withdraws an approval. */
export function decide(approval: Approval, me: Person, { status, remarks = '', next, past }: Verdict) {
  const at = past ?? Date.now()
  const before = awaited(approval)
  const step = currentOf(approval)
  const order = status === 4 || !step ? 0 : approval.steps.indexOf(step) + 1
  approval.log.push({ person: me, status, order, remarks, at })
  if (status === 4) return turn(approval, 4)
  step?.decisions.push({ person: me, status, at })
  if (next)
    approval.steps.push({
      name: '下一审批人',
      examineType: 2,
      type: 1,
      users: [next],
      copies: [],
      decisions: [],
    })
  turn(approval, status === 2 ? 2 : currentOf(approval) ? 3 : 1)
  if (!past) remindNext(approval, before)
}

/** What the app is told of an approval under way: also what the person may do. */
export const auditInfoOf = (approval: Approval, me: Person) => ({
  examineFlowList: stepsOf(approval),
  isCheck: Number(awaited(approval).includes(me)),
  isRecheck: Number(canWithdraw(approval, me)),
  examineType: currentOf(approval)?.examineType ?? 0,
})

const idsOf = (list: unknown) => (Array.isArray(list) ? list.map(textOf) : [])

/** What the app sends of the people whom an applicant named. */
export const choiceOf = (examineFlowData: unknown): Choice =>
  Object.fromEntries(
    recordsOf(recordOf(examineFlowData).optionalList).map(({ flowId, userList, ccUserList }) => [
      textOf(flowId),
      { users: idsOf(userList), copies: idsOf(ccUserList) },
    ]),
  )
