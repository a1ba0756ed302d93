import { changesOver, laidOver, overLatest } from '@/functions/lists'
import { isSame } from '@/functions/values'
import { readJson } from '@/platform/pages'
import { reqCompanyList, reqDeptList } from '@/utils/api/memberInfo'
import { isUnit, personnelType, reqRoleList, PersonnelSelect, type Role } from '@/utils/api/personnelDicts'
import { companyDeptPage, ProjectCompany } from '@/utils/api/projectCompanies'

/** Where somebody belongs on a site, and what its office wants to know of them. */
export interface Placement {
  projectCompanyId: string
  deptId: string
  /** The role or the kind of work, by its name. */
  postName: string
  nation: string
  maritalStatus: string
  eduLevel: string
  politicsType: string
  /** Those of a signed agreement. */
  photos: readonly string[]
}

export const newPlacement = (known: Partial<Placement> = {}): Placement => ({
  ...{ projectCompanyId: '', deptId: '', postName: '', photos: [] },
  ...{ nation: '', maritalStatus: '', eduLevel: '', politicsType: '' },
  ...known,
})

/**
 * For a form about somebody whom others place, too: what it gives takes over what they have changed since `start`. It
 * rejects when that is the place itself, so that people look it over before they send it.
 */
export function followOthers<P extends Placement>(form: P, start: P, latest: () => Promise<P>) {
  const next = overLatest(latest, (mine, before, now) => ({
    ...changesOver(mine, before, now),
    photos: laidOver(mine.photos, before.photos, now.photos),
  }))
  return async () => {
    const { projectCompanyId, deptId, postName } = form
    Object.assign(form, await next(form, start))
    if (!isSame([projectCompanyId, deptId, postName], [form.projectCompanyId, form.deptId, form.postName]))
      throw '企业、部门或角色刚刚被他人修改，请核对后再提交'
  }
}

export interface Unit {
  id: string
  name: string
}

export interface Company extends Unit {
  type: string
}

export interface Source {
  /** Without it, the company stands already. */
  companies?(projectId: string): Promise<Company[]>
  /** For where no more than `most` come at once. */
  findCompanies?(projectId: string, words: string): Promise<Company[]>
  /** Without it, the department stands already. */
  departments?(companyId: string, projectId: string): Promise<Unit[]>
  roles(companyType: string, dicts?: typeof PersonnelSelect): Promise<Role[]>
  /** What is sent of a role: its id, which a typed name may lack where that is allowed, or only its name. */
  role: 'listed' | 'typed' | 'name'
  /** The people that somebody belongs to are asked for. */
  nation?: boolean
}

const companies = async () =>
  ((await reqCompanyList()).data ?? []).map(({ value: id, label: name, type }) => ({ id, name, type }))
const departments = async (companyId: string) =>
  ((await reqDeptList({ companyId })).data ?? []).map(({ value: id, label: name }) => ({ id, name }))
const roles = async (companyType: string) => (await reqRoleList(isUnit(companyType))).data ?? []

/** So many companies of a project come at once. */
export const most = 200
const companiesOf = async (projectId: string, companyName = '') => {
  const { data } = await ProjectCompany({ page: 1, limit: most, companyName, projectId })
  return (data?.list ?? []).map(({ id, companyName: name, companyType: type }) => ({ id, name, type }))
}
const departmentsOf = async (companyId: string, projectId: string) => {
  const { data } = await companyDeptPage({ companyId, projectId, departmentName: '' })
  return (data.list ?? []).map(({ id, departmentName: name }) => ({ id, name }))
}
const posts = async (companyType: string, dicts = PersonnelSelect) => {
  const unit = isUnit(companyType)
  if (unit) return (await personnelType(unit)).data ?? []
  return ((await dicts()).data?.dict_workKinds ?? []).map((name) => ({ id: '', name }))
}

/** The forms about somebody's place, by who fills them in. */
export const sources = {
  /** Members, about themselves. */
  member: { companies, departments, roles, role: 'typed', nation: true },
  /** An administrator, about a member. */
  administrator: { companies, departments, roles, role: 'listed', nation: true },
  /** Whoever was invited to a company, to one of its departments, or to the project. */
  quickMark: { departments, roles, role: 'listed' },
  company: { roles, role: 'listed' },
  project: { companies: companiesOf, findCompanies: companiesOf, departments, roles, role: 'listed' },
  /** An administrator, about somebody who is new on the site. */
  worker: { departments: departmentsOf, roles: posts, role: 'name' },
} satisfies Record<string, Source>

/** The addresses of photos, which are stored as JSON by some forms and joined by commas by others. */
export function readPhotos(text: string | null | undefined): string[] {
  const list = readJson<unknown>(text ?? '') ?? (text ?? '').split(',')
  return Array.isArray(list) ? list.filter((one) => typeof one === 'string' && one) : []
}
