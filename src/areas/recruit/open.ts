import { push } from '@/platform/pages'
import type { JobPost, WorkerProfile } from '@/utils/api/recruit'

/** Opens a job in full: a company's and a person's look different. */
export const openJob = ({ id, jobId, type }: JobPost) =>
  push(`/pages/recruit/${Number(type) === 0 ? 'enterprise' : 'person'}/information`, { id: id ?? jobId })

export const openWorker = ({ positionId, id }: WorkerProfile) =>
  push('/pages/recruit/workDetail/index', { id: positionId ?? id })
