/** What the assistant can be, by `roleId`. */
export const roles = [
  {
    roleId: 1,
    name: 'AI资料员',
    text: '帮您整理项目人、机、料的业务数据，可生成报表',
    color: 'var(--primary-strong)',
  },
  {
    roleId: 2,
    name: 'AI安全员',
    text: '帮您对现场的图片进行识别，分析各种安全风险并生成分析报告',
    color: 'var(--success)',
  },
] as const
