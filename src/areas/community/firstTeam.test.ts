/*
 * Plays a server that stores a team but loses its reply, and checks that trying again in the same
 * dialog succeeds.
 */
import { expect, test, vi } from 'vitest'
import { modal, type ModalOptions } from '@/platform/feedback'
import { companyDeptPage, companyDeptsave, type CompanyDepartment } from '@/utils/api/projectCompanies'
import { hasTeam } from './firstTeam'

vi.mock('@/utils/api/projectCompanies')
vi.mock('@/platform/feedback')

test('a first team whose reply was lost is there at the next try', async () => {
  const list: CompanyDepartment[] = []
  vi.mocked(companyDeptPage).mockImplementation(async () => ({
    code: 200,
    msg: '',
    data: { list: [...list], count: 0 },
  }))
  vi.mocked(companyDeptsave).mockImplementation(async ({ departmentName }) => {
    // A second save would be refused here, so the test passes only if the retry looks for the name
    // first.
    if (list.length) throw '该部门已存在'
    list.push({ id: '1', departmentName, personnelCount: 0, needApply: 0 })
    throw '网络太慢'
  })
  // Stands in for the dialog and confirms twice: the first try stores the team and fails, the
  // second finds it in the list and returns without saving.
  vi.mocked(modal).mockImplementation(async ({ confirm }: ModalOptions) => {
    await expect(confirm?.('木工班')).rejects.toBe('网络太慢')
    await confirm?.('木工班')
    return { confirmed: true }
  })
  expect(await hasTeam({ companyId: '3', projectId: '2001' }, () => true)).toBe(true)
})
