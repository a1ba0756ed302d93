import { path, read } from '../request'

/** The texts that a person's form offers. */
export interface PersonnelDicts {
  dict_workKinds: string[] | null
  dict_zhengzhimianmiaos: string[] | null
  dict_xuelis: string[] | null
  dict_hunyinzhuangkuangs: string[] | null
  dict_minzus: string[] | null
  dict_appprojectcompanytype: string[] | null
}

export const SelectDicts = () =>
  read.post<PersonnelDicts | null>('/project-api/project-personnel/select-all-dicts')

/** The same call under the name that the onboarding forms know. */
export const PersonnelSelect = SelectDicts

/** The roles, or kinds of work, that people of a type can have. */
export const personnelType = (type: string) =>
  read.get<{ id: string; name: string }[]>(path`/app-api/appDict/personnelType/${type}`)

export interface Role {
  id: string
  name: string
}

/** The code of the roles that people of a kind of company have. The people of other companies have a kind of work. */
export const isUnit = (companyType: string | undefined): string | undefined =>
  ({
    建设单位: '1',
    施工单位: '2',
    总包单位: '2',
    监理单位: '3',
    勘察单位: '4',
    设计单位: '5',
  })[companyType ?? '']

/** The roles of a kind of company; without a code, the kinds of work. */
export const reqRoleList = (code = '6') => read.get<Role[]>(path`/user/personnelType/${code}`)

/** Where a role's id belongs in a form: people of some companies have a role, all others a kind of work. */
export const placeRole = (companyType: string | undefined, id: string) =>
  isUnit(companyType) ? { roleId: id, workTypeId: '' } : { roleId: '', workTypeId: id }

/** What somebody is already. The name may have been typed, so that no list has it. */
export interface OwnRole {
  postName?: string | null
  roleId?: string | null
  workTypeId?: string | null
}

/** What is sent of a role by its name: one of the list, or the one that the person has, which stays as it is. */
export function roleIds(
  name: string,
  { companyType, listed, own }: { companyType?: string; listed?: readonly Role[]; own?: OwnRole },
): { roleId: string; workTypeId: string } | undefined {
  const role = listed?.find((one) => one.name === name.trim())
  if (role) return placeRole(companyType, role.id)
  if (name && name === own?.postName) return { roleId: own.roleId ?? '', workTypeId: own.workTypeId ?? '' }
}
