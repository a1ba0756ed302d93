import type { CommunityMember, CommunityUser, userauth } from '@/utils/api/members'
import { answers, numberOf, refuse, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { communityOf, roleIn } from '../site/communities.ts'
import { personOf } from '../site/people.ts'
import {
  companiesIn,
  departmentOf,
  departments,
  inCompany,
  inDepartment,
  memberOf,
} from '../site/projectCompanies.ts'
import { firms, join, memberships, membersOf, type Membership } from '../site/projects.ts'

function asRow(member: Membership): CommunityMember {
  const person = personOf(member.personId)
  return {
    id: member.projectUserId,
    userId: member.personId,
    communityUserId: member.projectUserId,
    projectUserId: member.projectUserId,
    userCode: person?.userCode ?? '',
    personnelName: person?.name ?? '',
    headPic: person?.avater ?? '',
    dept: member.team,
    postName: member.postName,
    phone: person?.mobile ?? '',
    companyName: firms[member.firm].name,
    idCardNo: person?.idCardNo ?? '',
  }
}

function search({ body }: Ask) {
  const department = departmentOf(body.deptId)
  const companyId = textOf(body.companyId)
  const inProject = membersOf(body.projectId)
  const inUnit = department
    ? inDepartment(department, inProject)
    : companyId
      ? inCompany(companyId, inProject)
      : inProject
  const names = [body.companyOrPerName, body.personnelName, body.userName].map(textOf).filter(Boolean)
  const rows = inUnit
    .map(asRow)
    .filter((row) => names.every((name) => `${row.personnelName} ${row.companyName}`.includes(name)))
    .filter(({ headPic }) => !body.headportrait || Boolean(headPic) === (body.headportrait === '是'))
  if (body.sortType === 'time') rows.reverse()
  return {
    data: slice(rows, body),
    count: rows.length,
    totalPage: Math.ceil(rows.length / numberOf(body.pageSize, 20)),
  }
}

function leave(member: Membership | undefined) {
  if (member) memberships.splice(memberships.indexOf(member), 1)
}

/** Whoever asks has to run the project. */
function asLeader({ me, body }: Ask) {
  const member = membersOf(body.projectId).find(({ personId }) => personId === me.id)
  if (member?.identityType !== '1') refuse('没有权限')
}

export default answers({
  'POST /app-api/community-user/personnel': search,
  'POST /app-api/community-user/company': ({ body }): ReplyTo<typeof CommunityUser> => {
    const found = companiesIn(body.projectId).filter(({ companyName }) =>
      companyName.includes(textOf(body.companyName)),
    )
    const records = slice(found, body).map(({ id: companyId, companyName }) => ({ companyId, companyName }))
    return { records, count: found.length }
  },
  'POST /app-api/community-user/save': ({ me, body }) => {
    const projectId = textOf(body.projectId)
    if (membersOf(projectId).some(({ personId }) => personId === me.id)) refuse('您已是该项目的成员')
    const companyId = textOf(body.companyId) || textOf(body.projectCompanyId)
    const firm = (Object.keys(firms) as (keyof typeof firms)[]).find((key) => firms[key].id === companyId)
    const department = departmentOf(body.deptId) ?? departments.find((one) => one.companyId === companyId)
    join({
      projectId,
      personId: me.id,
      identityType: '2',
      postName: textOf(body.postName),
      firm: firm ?? refuse('请选择企业'),
      team: department?.departmentName ?? '',
    })
  },
  'POST /app-api/community-user/outsite-batch': (ask) => {
    asLeader(ask)
    const ids = Array.isArray(ask.body.communityUserIds) ? ask.body.communityUserIds : []
    for (const id of ids) leave(memberOf(id))
  },
  'POST /app-api/community-user/exitCommunity': ({ me, body }) => {
    const community = communityOf(body.commentId) ?? refuse('圈子不存在')
    if (roleIn(community, me) === 0) refuse('超级管理员不能退出，请先转让')
    leave(membersOf(body.projectId).find(({ personId }) => personId === me.id))
  },
  'POST /app-api/user-auth/list': ({ me, body }): ReplyTo<typeof userauth> =>
    membersOf(body.projectId).some((one) => one.personId === me.id && one.identityType === '1')
      ? ['enterManage', 'exitManage', 'organization']
      : [],
  'POST /api/v3/project/project-personnel/update': ({ body }) => {
    const member = memberOf(body.id) ?? refuse('该成员已退场')
    const department = departmentOf(body.deptId)
    if (department) member.team = department.departmentName
    if (body.postName) member.postName = textOf(body.postName)
  },
})
