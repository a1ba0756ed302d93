import { gates, type Gate } from './gates.ts'
import { memberOf, type Membership } from './memberships.ts'
import { personOf } from './people.ts'

/** A command to a gate. What has become of it follows from its age. */
export interface FaceJob {
  id: string
  member: Membership
  gate: Gate
  kind: 'update' | 'delete'
  createdAt: number
  /** When it was last tried. */
  triedAt: number
  /** The gate refuses, until somebody tries again. */
  fails: boolean
  done?: boolean
}

const faceJobs: FaceJob[] = []
let count = 0

export const states = ['待处理', '处理中', '处理完成', '处理失败', '查询超时'] as const

/** A gate takes some seconds. One of five refuses a new face at first, and one that has no power never answers. */
export function stateOf(job: FaceJob): (typeof states)[number] {
  const age = Date.now() - job.triedAt
  if (age < 2000) return '待处理'
  if (!isOnline(job.gate)) return age < 30_000 ? '处理中' : '查询超时'
  if (age < 5000) return '处理中'
  return job.fails ? '处理失败' : '处理完成'
}

export const isOnline = ({ serial }: Gate) => !serial.endsWith('3')

/** All commands, the newest first. What a gate has carried out by now, it knows. */
export function jobsNow(): FaceJob[] {
  for (const job of faceJobs.filter((one) => !one.done && stateOf(one) === '处理完成')) {
    job.done = true
    if (job.kind === 'update') job.member.gates.add(job.gate)
    else job.member.gates.delete(job.gate)
  }
  return [...faceJobs].reverse()
}

export function command(personnelId: unknown, serial: unknown, kind: FaceJob['kind']) {
  const member = memberOf(personnelId)
  const gate = gates.find((one) => one.serial === serial)
  if (!member || !gate) return
  const now = Date.now()
  const fails = kind === 'update' && count % 5 === 3
  faceJobs.push({ id: `face${++count}`, member, gate, kind, fails, createdAt: now, triedAt: now })
}

export function tryAgain(id: unknown): boolean {
  const job = faceJobs.find((one) => one.id === id)
  if (job) Object.assign(job, { fails: false, triedAt: Date.now() })
  return !!job
}

export const nameOf = ({ member }: FaceJob) => personOf(member.personId)?.name ?? ''
