import { refuse } from '../answers.ts'
import type { Control } from '../controls.ts'
import { approvals, awaited, decide, titleOf } from '../site/approvals.ts'

/** The two whom people play: they decide for themselves. */
const played = new Set(['1001', '1002'])
const waiting = () =>
  approvals.flatMap((approval) => {
    const person = awaited(approval).find(({ id }) => !played.has(id))
    return person ? { approval, person } : []
  })

export default [
  {
    title: '等别人审批',
    about: '项目经理和资料员自己在手机上审批，其他人由这里代为通过。',
    rows: () =>
      waiting().map(({ approval, person }) => ({
        text: `${approval.applicant.name}的${titleOf(approval)}`,
        about: `等待${person.name}`,
        button: '代为通过',
        row: approval.id,
      })),
    act({ row }) {
      const { approval, person } = waiting().find((one) => one.approval.id === row) ?? refuse('该审批已处理')
      decide(approval, person, { status: 1, remarks: '同意' })
      return `${person.name}已通过`
    },
  },
] satisfies Control[]
