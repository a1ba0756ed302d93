import { modal } from '@/platform/feedback'
import { companyDeptPage, companyDeptsave } from '@/utils/api/projectCompanies'

/**
 * Nobody joins a company without a team, so one that has none gets its first here. Tells whether it has one now; while
 * nobody is `waiting` any more, nothing is asked.
 */
export async function hasTeam(
  { companyId, projectId }: { companyId: string; projectId: string },
  waiting: () => boolean,
): Promise<boolean> {
  const teams = async () =>
    (await companyDeptPage({ companyId, projectId, departmentName: '' })).data.list ?? []
  const known = await teams()
  if (!waiting()) return false
  if (known.length) return true
  const { confirmed } = await modal({
    title: '部门名称:',
    input: { placeholder: '请填写' },
    confirmText: '确认',
    closable: true,
    async confirm(departmentName) {
      // An earlier try may have made it though its reply was lost.
      if ((await teams()).some((team) => team.departmentName === departmentName)) return
      await companyDeptsave({ companyId, departmentName, projectId })
    },
  })
  return confirmed
}
