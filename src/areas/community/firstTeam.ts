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
  const { data } = await companyDeptPage({ companyId, projectId, departmentName: '' })
  if (!waiting()) return false
  if (data.list?.length) return true
  const { confirmed } = await modal({
    title: '部门名称:',
    input: { placeholder: '请填写' },
    confirmText: '确认',
    closable: true,
    confirm: (departmentName) => companyDeptsave({ companyId, departmentName, projectId }),
  })
  return confirmed
}
