/*
 * Serves the member list of a project and the ways into and out of it: joining, leaving, being
 * removed, and being moved to another department or post. Memberships are the shared state:
 * `search` turns them into rows through `asRow`, and the other routes check the caller's standing
 * before they change them. A community's owner, whose role is 0, can neither leave nor be removed
 * before handing it on.
 */
import type { CommunityMember, CommunityUser, userauth } from '@/utils/api/members'
import { answers, numberOf, refuse, slice, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { communityOf, roleIn } from '../site/communities.ts'
import { phoneIn } from '../site/communitySettings.ts'
import { personOf } from '../site/people.ts'
import { askToJoin, waitsFor } from '../site/joinApplications.ts'
import {
  administers,
  leave,
  memberOf,
  membershipIn,
  membersOf,
  office,
  readAbout,
  type Membership,
} from '../site/memberships.ts'
import { companiesIn, companyOf, departmentOf, departmentsOf } from '../site/projectCompanies.ts'

/**
 * `userId` is the person, while the other three ids are the membership in this project. Removal
 * expects the membership's id. The phone number goes through phoneIn, which applies the project's
 * setting.
 */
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
    dept: member.department.departmentName,
    postName: member.postName,
    phone: phoneIn(member.projectId, person?.mobile),
    companyName: member.company.companyName,
    idCardNo: person?.idCardNo ?? '',
  }
}

function search({ me, body }: Ask) {
  if (!membershipIn(body.projectId, me)) refuse('您不是该项目的成员')
  const [companyId, departmentId] = [textOf(body.companyId), textOf(body.deptId)]
  const inUnit = membersOf(body.projectId).filter(
    ({ company, department }) =>
      (!companyId || company.id === companyId) && (!departmentId || department.id === departmentId),
  )
  // Each name that is given has to occur in the person's and company's names joined by a space. A
  // row "Ann East" passes for "Ann" with "East" but not for "Ann" with "West". Empty fields are
  // dropped and so do not narrow the search.
  const names = [body.companyOrPerName, body.personnelName, body.userName].map(textOf).filter(Boolean)
  const rows = inUnit
    .map(asRow)
    .filter((row) => names.every((name) => `${row.personnelName} ${row.companyName}`.includes(name)))
    .filter(({ headPic }) => !body.headportrait || Boolean(headPic) === (body.headportrait === '是'))
  // The rows are a new array by now, so reversing them leaves the membership list in its order.
  if (body.sortType === 'time') rows.reverse()
  // Count and pages cover all matches, not just the slice: 41 rows at 20 a page make 3 pages.
  return {
    data: slice(rows, body),
    count: rows.length,
    totalPage: Math.ceil(rows.length / numberOf(body.pageSize, 20)),
  }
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
    // Members and those already waiting are turned away first, so nobody gets a second membership
    // or application for the same project.
    if (membershipIn(projectId, me)) refuse('您已是该项目的成员')
    if (waitsFor(projectId, me.id)) refuse('您已申请加入，请等待管理员确认')
    const company = companyOf(body.projectCompanyId || body.companyId) ?? refuse('请选择企业')
    // Without a known department the first one of the company is taken; a company that has none
    // leads to a refusal.
    const department = departmentOf(body.deptId) ?? departmentsOf(company.id)[0] ?? refuse('请选择部门')
    const postName = textOf(body.postName)
    const place = { projectId, personId: me.id, company, department, postName, about: readAbout(body) }
    // A truthy result means that the person is in at once; otherwise an application waits for an
    // administrator. Both answer with code 200 and differ in the message.
    const joined = askToJoin(place, textOf(body.userId))
    return whole({ code: 200, msg: joined ? '加入成功' : '申请已提交，请等待管理员确认', data: null })
  },
  'POST /app-api/community-user/outsite-batch': ({ me, body }) => {
    if (!administers(me, body.projectId)) refuse('没有权限')
    // Both fields hold lists joined by commas: '4001,4002' gives two entries. A field left empty
    // gives '', which has to go, because a member without an ID card number is compared as ''
    // below and would be removed too.
    const named = new Set([body.idCardNos, body.communityUserIds].flatMap((ids) => textOf(ids).split(',')))
    named.delete('')
    const gone = membersOf(body.projectId).filter(
      ({ projectUserId, personId }) =>
        named.has(projectUserId) || named.has(personOf(personId)?.idCardNo ?? ''),
    )
    // This looks at the whole batch before anyone leaves, so a list that includes the owner
    // removes nobody.
    if (gone.some(({ role }) => role === 0)) refuse('超级管理员不能退场，请先转让')
    gone.forEach(leave)
  },
  'POST /app-api/community-user/exitCommunity': ({ me, body }) => {
    const community = communityOf(body.commentId) ?? refuse('圈子不存在')
    if (roleIn(community, me) === 0) refuse('超级管理员不能退出，请先转让')
    leave(membershipIn(body.projectId, me))
  },
  'POST /app-api/user-auth/list': ({ me, body }): ReplyTo<typeof userauth> => {
    // Administrators get all three rights, so the narrower answer below concerns other callers
    // only.
    if (administers(me, body.projectId)) return ['enterManage', 'exitManage', 'organization']
    // The office may read who belongs to the site.
    return membershipIn(body.projectId, me)?.trade === office ? ['organization'] : []
  },
  'POST /api/v3/project/project-personnel/update': ({ me, body }) => {
    const member = memberOf(body.id) ?? refuse('该成员已退场')
    if (!administers(me, member.projectId)) refuse('没有权限')
    // An unknown department or an empty post leaves the present one in place.
    const department = departmentOf(body.deptId)
    if (department) member.department = department
    if (body.postName) member.postName = textOf(body.postName)
  },
})
