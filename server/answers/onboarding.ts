import { randomUUID } from 'node:crypto'
import { answers, refuse, textOf, type Ask } from '../answers.ts'
import { register } from '../site/accounts.ts'
import { communityOf } from '../site/communities.ts'
import { holderOf } from '../site/idCards.ts'
import { administers, join, membershipIn, readAbout } from '../site/memberships.ts'
import { personByMobile } from '../site/people.ts'
import { companyOf, departmentOf } from '../site/projectCompanies.ts'

/** An administrator adds a worker by hand, who may have an account already. */
function addWorker({ me, body }: Ask): string {
  const text = (key: string) => textOf(body[key])
  const projectId = text('projectId')
  if (!administers(me, projectId)) refuse('没有权限')
  const name = text('personnelName') || refuse('请填写姓名')
  const idCardNo = text('idCardNo') || refuse('请上传身份证')
  const company = companyOf(body.companyId || body.projectCompanyId) ?? refuse('请选择企业')
  const department = departmentOf(body.deptId) ?? refuse('请选择部门/班组')
  const mobile = text('phoneNo') || text('mobile') || refuse('请填写手机号')
  const owner = personByMobile(mobile)
  if (owner?.idCardNo && owner.idCardNo !== idCardNo) refuse('该手机号已被他人使用')
  const person = holderOf(idCardNo) ?? owner ?? register(mobile, randomUUID())
  if (membershipIn(projectId, person)) refuse('该工人已在项目中')
  if (!person.idCardNo) {
    Object.assign(person, {
      ...{ name, idCardNo, address: text('address'), nation: text('nationName') },
      gender: body.gender === 2 ? '2' : '1',
    })
  }
  person.avater ||= text('avater')
  const place = { projectId, personId: person.id, company, department, postName: text('postName') }
  return join({ ...place, about: readAbout(body) }).projectUserId
}

export default answers({
  'POST /app-api/community-user/userExistsInCircle': ({ body }) => {
    const holder = holderOf(textOf(body.idCardNo))
    if (holder && membershipIn(communityOf(body.commentId)?.projectId, holder)) refuse('该人员已在圈子中')
  },
  'POST /project-api/project-personnel/save': addWorker,
  'POST /app-api/community-user/adminSave': (ask) => void addWorker(ask),
})
