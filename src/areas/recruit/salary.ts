import type { WorkerProfile } from '@/utils/api/recruit'

/** What is paid for, by the way of paying. What is to be agreed on has no unit. */
export const moneyText: Record<string, string> = { 日结: '元/天', 月结: '元/月', 计量: '元/个' }

export const salaryOf = ({ payType, expectedSalary }: Pick<WorkerProfile, 'payType' | 'expectedSalary'>) =>
  payType === '面议' ? '面议' : `${expectedSalary || 0}${moneyText[payType] ?? ''}`

export const tagsOf = ({ positionTag, payType }: Pick<WorkerProfile, 'positionTag' | 'payType'>): string[] =>
  [...(positionTag ?? []).flatMap((tag) => Object.values(tag)), payType].filter(Boolean)

/** The choices of each tag; the first one stands until another is taken. */
export const tagGroups = [
  { key: 'period', title: '用工周期', names: ['长期工', '短期工', '长短皆可'] },
  { key: 'proficiency', title: '熟练度', names: ['小工', '中工', '大工'] },
  { key: 'constitute', title: '人员构成', names: ['个人', '班组', '施工队', '突击队'] },
] as const
export const payTypes = ['日结', '月结', '计量', '面议']
