import type { projectInfo, projectTypes as types } from '@/utils/api/projects'
import { answers, numberOf, pageOf, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { applications, projectTypes, type Application } from '../site/projectApplications.ts'
import { timeText } from '../site/time.ts'

const typeOf = (id: string) => projectTypes.find((type) => type.id === id)?.name ?? ''

const own = (me: Ask['me'], id: unknown) =>
  applications.find((one) => one.ownerId === me.id && one.id === textOf(id)) ?? refuse('项目不存在')

const rejected = (me: Ask['me'], id: unknown) => {
  const application = own(me, id)
  return application.checkStatus === '2' ? application : refuse('只有未通过审核的项目可以修改或删除')
}

/** What the form holds, in the shape that the site keeps. */
function read(body: Ask['body']) {
  const text = (key: string) => textOf(body[key])
  if (!text('name') || !text('projectLicence')) refuse('项目信息不完整')
  const parties = Array.isArray(body.appProjectFiveApplyList) ? body.appProjectFiveApplyList : []
  return {
    name: text('name'),
    typeId: text('type'),
    licence: text('projectLicence'),
    startDate: text('startDate'),
    endDate: text('endDate'),
    place: {
      address: text('address'),
      longitude: text('longitude'),
      latitude: text('latitude'),
      province: text('province'),
      city: text('city'),
      county: text('county'),
    },
    parties: parties.map((party: Record<string, unknown>) => ({
      type: textOf(party.text1),
      typeId: textOf(party.type),
      name: textOf(party.name),
      businessLicense: textOf(party.businessLicense),
    })),
  } satisfies Partial<Application>
}

export default answers({
  'POST /app-api/appDict/page': ({ body }): ReplyTo<typeof types> =>
    body.parentId === 'qj6540a5bdab12bf85c529c3f0' ? pageOf(projectTypes, {}) : pageOf([], {}),

  'POST /app-api/project-apply/app_project_list': ({ me, query }) => {
    const mine = applications.filter(({ ownerId }) => ownerId === me.id)
    const { record, total } = pageOf(mine, query)
    const rows = record.map(({ id, name, typeId, checkStatus, createTime }) => ({
      ...{ id, checkStatus, createTime },
      ...{ projectName: name, projectType: typeOf(typeId) },
    }))
    return { record: rows, total }
  },
  'POST /app-api/project-apply/info/:id': ({ me, params }): ReplyTo<typeof projectInfo> => {
    const { id, name, typeId, licence, place, parties, startDate, endDate, createTime } = own(me, params.id)
    const named = { projectName: name, projectType: typeOf(typeId) }
    return {
      ...named,
      projectId: id,
      projectTypeId: typeId,
      projectLicence: licence,
      address: place.address,
      createTime,
      appBasicInformation: { ...named, startDate, endDate },
      appProjectFiveList: parties,
      appProjectAddress: place,
    }
  },
  'POST /app-api/project-apply/save_app_project_apply': ({ me, body }) => {
    const id = String(Math.max(...applications.map((one) => numberOf(one.id))) + 1)
    applications.unshift({ ...read(body), id, ownerId: me.id, checkStatus: '0', createTime: timeText() })
  },
  'POST /app-api/project-apply/update': ({ me, body }) => {
    Object.assign(rejected(me, body.id), read(body), { checkStatus: '0' })
  },
  'POST /app-api/project-apply/delete': ({ me, sent }) => {
    const gone = (Array.isArray(sent) ? sent : []).map((id) => rejected(me, id))
    for (const application of gone) applications.splice(applications.indexOf(application), 1)
  },
})
