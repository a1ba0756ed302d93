import {
  ProjectCompanyDetail,
  updateAdmin,
  updatedept,
  XcompanyDeptdetail,
  XcompanyDeptsave,
  XProjectCompanySave,
  type Administrator,
} from '@/utils/api/projectCompanies'

/** A company of a project, or one of its departments, as a form holds it. */
export interface Unit {
  name: string
  /** Whoever joins it is reviewed. */
  needApply: boolean
  adminPersonnelId: string
  adminName: string
  companyType: string
  organizationCode: string
  /** What the server keeps beside; it goes back as it came. */
  rest?: object
}

export const newUnit = (): Unit => ({
  name: '',
  needApply: false,
  adminPersonnelId: '',
  adminName: '',
  companyType: '',
  organizationCode: '',
})

/** Where a unit belongs; `id` is its own, or for a new department that of its company. */
export interface Place {
  id: string
  projectId: string
}

export interface UnitForm {
  title: string
  label: string
  placeholder: string
  /** Said while the name is empty. */
  missing: string
  button: string
  /** It asks for the credit code and the kind. */
  company?: boolean
  /** Whose people can answer for it. Without it nobody is chosen. */
  peopleOf?: 'company' | 'department'
  load?(place: Place): Promise<Unit>
  save(unit: Unit, place: Place): Promise<{ msg: string }>
  /** What is said after it; else the server's words, or nothing. */
  done?: string
  seenIn?: string
}

const adminOf = (admin: Administrator | undefined) => ({
  adminPersonnelId: admin?.personnelId ?? '',
  adminName: admin?.adminName ?? '',
})

const department = { title: '部门设置' }
const company = { title: '基本信息', label: '单位名称', missing: '请填写单位名称', company: true }

export const newDepartment: UnitForm = {
  ...department,
  label: '部门名称',
  placeholder: '请输入部门名称',
  missing: '请输入部门名称',
  button: '创建',
  peopleOf: 'company',
  save: ({ name, needApply, adminPersonnelId, adminName }, { id, projectId }) =>
    XcompanyDeptsave({
      ...{ companyId: id, projectId, departmentName: name, departmentNo: '', adminPersonnelId },
      ...{ supervisorId: '', supervisorName: adminName },
      needApply: needApply ? '1' : '0',
    }),
  seenIn: '部门班组',
}

export const knownDepartment: UnitForm = {
  ...department,
  label: '名称',
  placeholder: '请输入项目名称',
  missing: '请填写项目名称',
  button: '修改',
  peopleOf: 'department',
  async load(place) {
    const { data } = await XcompanyDeptdetail(place)
    const { departmentName, needApply, admin } = data
    const { departmentNo = '', supervisorId = '', supervisorName = '' } = data
    return {
      ...{ ...newUnit(), ...adminOf(admin) },
      name: departmentName ?? '',
      needApply: Number(needApply) === 1,
      rest: { departmentNo, supervisorId, supervisorName },
    }
  },
  save: ({ name, needApply, adminPersonnelId, adminName, rest }, place) =>
    updatedept({
      ...{ ...rest, ...place, departmentName: name, adminPersonnelId, chargePerson: adminName },
      needApply: needApply ? 1 : 0,
    }),
  done: '创建成功',
}

export const newCompany: UnitForm = {
  ...company,
  placeholder: '请输入单位名称',
  button: '创建',
  save: ({ name, needApply, companyType, organizationCode }, { projectId }) =>
    XProjectCompanySave({
      ...{ projectId, companyName: name, companyType, organizationCode },
      needApply: needApply ? '1' : '0',
    }),
  seenIn: '组织架构',
}

export const knownCompany: UnitForm = {
  ...company,
  placeholder: '请输入',
  button: '修改',
  peopleOf: 'company',
  async load(place) {
    const { data } = await ProjectCompanyDetail(place)
    const { companyName, needApply, admin, chargePerson, companyType, organizationCode } = data
    const { chargePersonTel = '', companyAddress = '', remark = '' } = data
    return {
      name: companyName ?? '',
      needApply: Number(needApply) === 1,
      ...adminOf(admin),
      adminName: chargePerson ?? '',
      companyType: companyType ?? '',
      organizationCode: organizationCode ?? '',
      rest: { chargePersonTel, companyAddress, remark },
    }
  },
  save: ({ name, needApply, adminName, rest, ...unit }, place) =>
    updateAdmin({
      ...{ ...rest, ...unit, ...place, companyName: name, chargePerson: adminName },
      needApply: needApply ? 1 : 0,
    }),
  done: '创建成功',
}
