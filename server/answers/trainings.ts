import { randomUUID } from 'node:crypto'
import type {
  courseAll,
  courseDate,
  coursePeriodRemainder,
  courseTime,
  courseTimeBeBookedUp,
  getKeyId,
  getQiYeList,
  personnelList,
  reservationInfo,
} from '@/utils/api/training'
import { answers, numberOf, recordOf, recordsOf, refuse, slice, textOf, type ReplyTo } from '../answers.ts'
import { currentMembership } from '../site/memberships.ts'
import {
  courses,
  daysOf,
  placesIn,
  placesOn,
  projectsOn,
  reserve,
  slotsOf,
  trainees,
  trainingCompanies,
} from '../site/trainings.ts'

const plan = '/api/safetyTraining/reservation/project/v1'
const training = '/api/safetyTraining/reservation/project'
const courseOf = (id: unknown) => courses.find((course) => course.id === id) ?? refuse('课程不存在')

export default answers({
  [`POST ${plan}/personnelList`]: ({ me, body }): ReplyTo<typeof personnelList> => {
    const [type, reservation] = [numberOf(body.type), numberOf(body.reservationType)]
    const rows = trainees(currentMembership(me)?.projectId)
      .filter(({ member }) => !body.companyId || member.company.id === body.companyId)
      .map(({ row }) => row)
      .filter((row) => row.name.includes(textOf(body.userName)))
      .filter((row) => !type || row.type === type)
      .filter((row) => !reservation || !!row.reservationStatus === (reservation === 1))
    const page = { page: body.currentPage, size: body.pageSize }
    return { records: slice(rows, page), total: rows.length }
  },
  [`GET ${plan}/getQiYeList`]: (): ReplyTo<typeof getQiYeList> => trainingCompanies,
  [`GET ${plan}/getKeyId`]: (): ReplyTo<typeof getKeyId> => randomUUID(),
  [`POST ${plan}/addReservation`]: ({ me, body }) => {
    const { id, reservationDateId } = recordOf(body.reservation)
    const idCardNos = recordsOf(body.userList).map(({ idCardNo }) => textOf(idCardNo))
    const projectId = currentMembership(me)?.projectId ?? refuse('当前用户没有项目')
    const slot = textOf(reservationDateId)
    if (!reserve(textOf(id), { slot, projectId, idCardNos })) refuse(`名额不足，仅剩${placesIn(slot)}个`)
  },
  [`GET ${training}/courseAll/:id`]: ({ params }): ReplyTo<typeof courseAll> =>
    courses.filter(({ companyId }) => companyId === params.id).map(({ id, name }) => ({ id, name })),
  [`GET ${training}/courseTime/:id`]: ({ params }): ReplyTo<typeof courseTime> => daysOf(courseOf(params.id)),
  [`GET ${training}/courseDate/:id/:day`]: ({ params }): ReplyTo<typeof courseDate> =>
    slotsOf(courseOf(params.id), textOf(params.day)),
  [`GET ${training}/reservationInfo/:id/:day`]: ({ params }): ReplyTo<typeof reservationInfo> => {
    const course = courseOf(params.id)
    const day = textOf(params.day)
    if (!daysOf(course).includes(day)) return []
    const peopleNum = placesOn(course, day)
    return [
      { reservationDate: day, peopleNum, projectNum: projectsOn(course, day), duration: course.duration },
    ]
  },
  'GET /api/safetyTraining/course/courseTimeBeBookedUp/:id': ({
    params,
  }): ReplyTo<typeof courseTimeBeBookedUp> => {
    const course = courseOf(params.id)
    return daysOf(course).map((day) => ({ reservationTime: day, peopleNum: placesOn(course, day) }))
  },
  'POST /api/safetyTraining/course/coursePeriodRemainder/:id': ({
    params,
  }): ReplyTo<typeof coursePeriodRemainder> => placesIn(textOf(params.id)),
})
