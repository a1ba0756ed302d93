import { get, path, post } from '../request'

/** The texts that a person's form offers. */
export interface PersonnelDicts {
  dict_workKinds: string[]
  dict_zhengzhimianmiaos: string[]
  dict_xuelis: string[]
  dict_hunyinzhuangkuangs: string[]
  dict_minzus: string[]
  dict_appprojectcompanytype: string[]
}

export const SelectDicts = () => post<PersonnelDicts>('/project-api/project-personnel/select-all-dicts')

/** The same call under the name that the onboarding forms know. */
export const PersonnelSelect = SelectDicts

/** The roles, or kinds of work, that people of a type can have. */
export const personnelType = (type: string) =>
  get<{ id: string; name: string }[]>(path`/app-api/appDict/personnelType/${type}`)
