/** What somebody can do about an approval. */
export const decisions = {
  pass: {
    title: '通过审核',
    status: 1,
    label: '审核意见',
    hint: '请输入审核意见（选填）',
    question: '您确定要进行审核吗？',
    done: '审核成功',
  },
  refuse: {
    title: '拒绝审核',
    status: 2,
    label: '审核意见',
    hint: '请输入审核意见（必填）',
    question: '您确定要进行审核吗？',
    done: '审核成功',
  },
  cancel: {
    title: '撤回审核',
    status: 4,
    label: '撤回原因',
    hint: '请输入撤回原因（必填）',
    question: '您确定要撤销审批吗',
    done: '撤销成功',
  },
} as const

export type Decision = keyof typeof decisions
export const isDecision = (name = ''): name is Decision => Object.hasOwn(decisions, name)
