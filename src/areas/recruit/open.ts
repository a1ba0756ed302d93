import { modal } from '@/platform/feedback'
import { push } from '@/platform/pages'
import type { JobPost, WorkerProfile } from '@/utils/api/recruit'

/** Opens a job in full: a company's and a person's look different. */
export const openJob = ({ id, jobId, type }: JobPost) =>
  push(`/pages/recruit/${Number(type) === 0 ? 'enterprise' : 'person'}/information`, { id: id ?? jobId })

export const openWorker = ({ positionId, id }: WorkerProfile) =>
  push('/pages/recruit/workDetail/index', { id: positionId ?? id })

/** Asks before something is taken away. */
export async function confirmed(what: '下架' | '删除'): Promise<boolean> {
  const answer = await modal({
    title: `警告！您目前正在执行${what}操作！`,
    cancelText: `取消${what}`,
    confirmText: `确定${what}`,
    confirmColor: 'var(--danger)',
  })
  return answer.confirmed
}
