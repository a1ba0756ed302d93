import type {
  CompanyDepartment,
  DepartmentMember,
  ProjectCompanyRecord,
  ProjectCompany as companyPage,
  companyDeptPage,
} from '@/utils/api/projectCompanies'
import { answers, numberOf, refuse, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { phoneIn } from '../site/communitySettings.ts'
import { companies } from '../site/companies.ts'
import { personOf, type Person } from '../site/people.ts'
import {
  administers,
  currentMembership,
  memberOf,
  memberships,
  membershipIn,
  type Membership,
} from '../site/memberships.ts'
import {
  companiesIn,
  companyOf,
  departmentNamed,
  departmentOf,
  departmentsOf,
  nextUnitId,
  projectCompanies,
  type Department,
  type ProjectCompany,
} from '../site/projectCompanies.ts'

const foundCompany = (id: unknown) => companyOf(id) ?? refuse('企业不存在')
const foundDepartment = (id: unknown) => departmentOf(id) ?? refuse('部门不存在')

/** Whoever answers for a company or a department, as the forms show them. */
function administrator(projectUserId: string) {
  const person = personOf(memberOf(projectUserId)?.personId)
  return (
    person && {
      personnelId: projectUserId,
      adminId: person.id,
      adminName: person.name,
      headPicUrlView: person.avater,
    }
  )
}

function companyRow({ projectId, adminId, ...company }: ProjectCompany): ProjectCompanyRecord {
  const admin = administrator(adminId)
  return {
    ...company,
    personnelCount: memberships.filter((one) => one.company.id === company.id).length,
    admin,
    chargePerson: admin?.adminName ?? '',
    chargePersonTel: phoneIn(projectId, personOf(admin?.adminId)?.mobile),
    companyAddress: '',
  }
}

function departmentRow(department: Department): CompanyDepartment {
  const { id, departmentName, needApply, adminId } = department
  const personnelCount = memberships.filter((one) => one.department === department).length
  return { id, departmentName, personnelCount, departmentNo: '', needApply, admin: administrator(adminId) }
}

function memberRow({ projectUserId, projectId, personId, postName }: Membership): DepartmentMember {
  const person = personOf(personId)
  return {
    id: projectUserId,
    personnelName: person?.name ?? '',
    headPicUrl: person?.avater ?? '',
    postName,
    phoneNo: phoneIn(projectId, person?.mobile),
    workTypeId: '',
    roleId: '',
  }
}

const listOf = <T>(rows: readonly T[], ask: Record<string, unknown>) => ({
  list: slice(rows, ask),
  count: rows.length,
})

function newDepartment({ me, body }: Ask) {
  checkRight(me, body.projectId)
  const companyId = foundCompany(body.companyId).id
  const departmentName = textOf(body.departmentName).trim() || refuse('请输入部门名称')
  if (departmentsOf(companyId).some((one) => one.departmentName === departmentName)) refuse('该部门已存在')
  const department = departmentNamed(companyId, departmentName)
  return Object.assign(department, {
    needApply: numberOf(body.needApply),
    adminId: textOf(body.adminPersonnelId),
  }).id
}

/** Only administrators add and change companies and departments. */
function checkRight(me: Person, projectId: unknown) {
  if (!administers(me, projectId ?? currentMembership(me)?.projectId)) refuse('没有权限')
}

/** Those of a company, for whoever belongs to its project. */
const staffFor = (me: Person, { id, projectId }: ProjectCompany) =>
  membershipIn(projectId, me) ? memberships.filter(({ company }) => company.id === id) : []

const company = '/api/v3/project/project-company'
const department = '/api/v3/project/project-company-dept'

export default answers({
  'POST /app-api/project-company/page': ({ body }): ReplyTo<typeof companyPage> => {
    const found = companiesIn(body.projectId).filter((one) =>
      one.companyName.includes(textOf(body.companyName)),
    )
    return listOf(found.map(companyRow), body)
  },
  [`POST ${company}/detail`]: ({ body }) => companyRow(foundCompany(body.id)),
  [`POST ${company}/selectName`]: ({ body }) =>
    companies
      .filter(({ name }) => name.includes(textOf(body.name)))
      .slice(0, 10)
      .map(({ name, businessLicense }) => ({ companyName: name, organizationCode: businessLicense })),
  [`POST ${company}/save`]: ({ me, body }) => {
    checkRight(me, body.projectId)
    const companyName = textOf(body.companyName).trim() || refuse('请输入企业名称')
    const projectId = textOf(body.projectId)
    if (companiesIn(projectId).some((one) => one.companyName === companyName)) refuse('该企业已在项目中')
    const place = memberships.find((one) => one.projectId === projectId && one.personId === me.id)
    projectCompanies.push({
      id: nextUnitId(),
      projectId,
      companyName,
      companyType: textOf(body.companyType),
      organizationCode: textOf(body.organizationCode),
      needApply: numberOf(body.needApply),
      adminId: place?.projectUserId ?? '',
      remark: '',
    })
  },
  [`POST ${company}/update`]: ({ me, body }) => {
    checkRight(me, body.projectId)
    const found = foundCompany(body.companyId ?? body.id)
    const adminId = textOf(body.personnelId ?? body.adminPersonnelId) || found.adminId
    const { companyName, companyType, organizationCode, remark } = { ...found, ...body }
    Object.assign(found, {
      adminId,
      companyName: textOf(companyName),
      companyType: textOf(companyType),
      organizationCode: textOf(organizationCode),
      remark: textOf(remark),
      needApply: numberOf(body.needApply, found.needApply),
    })
  },
  [`POST ${company}/personnelList`]: ({ me, body }) => {
    return listOf(staffFor(me, foundCompany(body.companyId)).map(memberRow), body)
  },

  'POST /app-api/project-companyDept/page': ({ body }): ReplyTo<typeof companyDeptPage> =>
    listOf(
      departmentsOf(body.companyId)
        .filter((one) => one.departmentName.includes(textOf(body.departmentName)))
        .map(departmentRow),
      { pageSize: 200, ...body },
    ),
  'POST /app-api/project-companyDept/save': newDepartment,
  [`POST ${department}/list`]: ({ body }) => ({
    admin: administrator(foundCompany(body.companyId).adminId),
    list: departmentsOf(body.companyId).map(departmentRow),
  }),
  [`POST ${department}/detail`]: ({ body }) => departmentRow(foundDepartment(body.id)),
  [`POST ${department}/save`]: newDepartment,
  [`POST ${department}/update`]: ({ me, body }) => {
    checkRight(me, body.projectId)
    const found = foundDepartment(body.id)
    const departmentName = textOf(body.departmentName) || found.departmentName
    const adminId = textOf(body.adminPersonnelId) || found.adminId
    Object.assign(found, { departmentName, adminId, needApply: numberOf(body.needApply, found.needApply) })
  },
  [`POST ${department}/personnelList`]: ({ me, body }) => {
    const found = foundDepartment(body.companyDeptId)
    const staff = staffFor(me, foundCompany(found.companyId))
    return listOf(staff.filter((one) => one.department === found).map(memberRow), body)
  },
})
