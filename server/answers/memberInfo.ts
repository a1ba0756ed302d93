/*
 * Shows and completes what a project knows about its members: company, department, post and
 * personal details. Members read and save their own record, while administrators list the
 * incomplete ones and fill them in for others. Both ways of saving end in `complete`, which checks
 * the choices and then writes them into the membership itself. Two further routes supply the
 * companies and departments to choose from.
 */
import type {
  IncompleteMember,
  reqCompanyList,
  reqDeptList,
  reqInfoList,
  reqUserInfoState,
} from '@/utils/api/memberInfo'
import { answers, refuse, slice, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { communityOf } from '../site/communities.ts'
import { phoneIn } from '../site/communitySettings.ts'
import {
  administers,
  currentMembership,
  memberOf,
  membershipIn,
  membersOf,
  readAbout,
  type Membership,
} from '../site/memberships.ts'
import { personOf } from '../site/people.ts'
import { companiesIn, companyOf, departmentOf, departmentsOf } from '../site/projectCompanies.ts'

/** The forms name the project, or its community. */
const projectIn = ({ projectId, communityId }: Ask['body']) =>
  textOf(projectId) || communityOf(communityId)?.projectId

/**
 * Saved details are spread last, so a field of the same name in them wins over the ones above.
 * Until details are saved, only the nation is filled in, taken from the person.
 */
function ownRecord(member: Membership): NonNullable<ReplyTo<typeof reqUserInfoState>> {
  const person = personOf(member.personId)
  return {
    name: person?.name,
    mobile: person?.mobile,
    projectCompanyId: member.company.id,
    projectCompanyType: member.company.companyType,
    deptId: member.department.id,
    postName: member.postName,
    ...(member.about ?? { nation: person?.nation }),
  }
}

/**
 * The phone number passes through phoneIn, so the project's setting decides what is shown. The
 * nation loses its suffix: '汉族' becomes '汉'.
 */
function incompleteRow(member: Membership): IncompleteMember {
  const person = personOf(member.personId)
  return {
    id: member.projectUserId,
    personnelName: person?.name ?? '',
    phoneNo: phoneIn(member.projectId, person?.mobile),
    headPicUrl: person?.avater ?? '',
    companyId: member.company.id,
    deptId: member.department.id,
    postName: member.postName,
    nationName: person?.nation.replace('族', '') ?? '',
    politicsType: member.about?.politicsType ?? '',
    eduLevel: member.about?.eduLevel ?? '',
    maritalStatus: member.about?.maritalStatus ?? '',
  }
}

/**
 * Each check comes before the one write, so a refusal here leaves the membership's company,
 * department, post and details as they were.
 */
function complete(member: Membership, { body }: Ask) {
  const company = companyOf(body.projectCompanyId) ?? refuse('请选择企业名称')
  const department = departmentOf(body.deptId)
  // This also catches a department that is missing or unknown, since undefined never equals a
  // company's id.
  if (department?.companyId !== company.id) refuse('请选择部门/班组')
  const postName = textOf(body.postName) || refuse('请选择角色/工种')
  // The body is spread over the earlier details: a field that is sent replaces the old value, and
  // one left out keeps it.
  Object.assign(member, { company, department, postName, about: readAbout({ ...member.about, ...body }) })
  return whole({ code: 200, msg: '保存成功', data: null })
}

export default answers({
  'POST /app-api/community-user/perfectInformationState': ({ me, body }) => {
    // Null tells a caller outside the project apart from a member whose details are still missing,
    // who gets a record and a different message.
    const member = membershipIn(projectIn(body), me)
    if (!member) return null
    return whole({
      code: 200,
      msg: member.about ? '成功' : '当前圈子个人信息未完善',
      data: ownRecord(member),
    })
  },
  'POST /app-api/community-user/perfectInformationSave': (ask) =>
    complete(membershipIn(projectIn(ask.body), ask.me) ?? refuse('您不是该项目的成员'), ask),
  'POST /app-api/community-user/adminPerfectInformationSave': (ask) => {
    // The project comes from the member found, so administrators can save only for members of
    // projects they administer.
    const member = memberOf(ask.body.personnelId) ?? refuse('该成员已退场')
    if (!administers(ask.me, member.projectId)) refuse('没有权限')
    const person = personOf(member.personId)
    // An empty picture is refused before the assignment, so the old one stays.
    if (person) person.avater = textOf(ask.body.avater) || refuse('请上传头像')
    return complete(member, ask)
  },
  'POST /app-api/community-user/perfectInformationList': ({ me, body }): ReplyTo<typeof reqInfoList> => {
    if (!administers(me, body.projectId)) refuse('没有权限')
    // The education level serves as the mark here: a member with other details but without it is
    // still listed.
    const untold = membersOf(body.projectId).filter(({ about }) => !about?.eduLevel)
    return { informationVo: slice(untold, body).map(incompleteRow), total: untold.length }
  },

  'POST /project-api/project-personnel/select-all-company': ({ me }): ReplyTo<typeof reqCompanyList> =>
    companiesIn(currentMembership(me)?.projectId).map(({ id, companyName, companyType }) => ({
      label: companyName,
      value: id,
      type: companyType,
    })),
  'POST /project-api/project-personnel/select-all-dept': ({ body }): ReplyTo<typeof reqDeptList> =>
    departmentsOf(body.companyId).map(({ id, departmentName }) => ({ label: departmentName, value: id })),
})
