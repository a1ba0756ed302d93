import type { ExamineFlowStep } from '@/utils/api/approvals'

/** Who decides about a step, and who gets a copy. */
export const deciders: Record<number, string | undefined> = {
  1: '指定成员',
  2: '上级',
  3: '角色',
  4: '发起人自选',
  5: '连续多级上级',
}

/** How several people decide about one step. */
export const together: Record<number, string | undefined> = { 1: '依次审批', 2: '会签', 3: '或签' }

export const countOf = ({ userList, type }: Pick<ExamineFlowStep, 'userList' | 'type'>) =>
  `${userList?.length ?? 0}人${together[type] ?? ''}`

/** The state of a step, or of an entry in the log. */
interface StepState {
  text: string
  look: 'waiting' | 'passed' | 'refused' | 'back' | 'begun'
}

export const stepStates: Record<number, StepState | undefined> = {
  0: { text: '待审核', look: 'waiting' },
  1: { text: '通过', look: 'passed' },
  2: { text: '拒绝', look: 'refused' },
  3: { text: '审核中', look: 'waiting' },
  4: { text: '撤回', look: 'back' },
  5: { text: '未提交', look: 'begun' },
  6: { text: '创建', look: 'begun' },
}
