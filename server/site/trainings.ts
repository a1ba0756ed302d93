import dayjs from 'dayjs'
import type { TrainingPersonnelRow } from '@/utils/api/training'
import { membersOf, office, type Membership } from './memberships.ts'
import { passagesOf } from './passages.ts'
import { ageOf, personOf } from './people.ts'
import { firms } from './projects.ts'
import { timeText } from './time.ts'

/** The companies that train their people. */
export const trainingCompanies = [firms.carpenters, firms.fitters].map(({ id, name }) => ({ id, name }))
export const courses = [
  { id: 'c1', companyId: firms.carpenters.id, name: '新工人三级安全教育', places: 20, duration: 8 },
  { id: 'c2', companyId: firms.carpenters.id, name: '高处作业安全培训', places: 12, duration: 4 },
  { id: 'c3', companyId: firms.fitters.id, name: '施工用电安全培训', places: 16, duration: 4 },
  // It has no days yet.
  { id: 'c4', companyId: firms.fitters.id, name: '起重吊装安全培训', places: 0, duration: 6 },
]
export type Course = (typeof courses)[number]

/** The days of a course: every second one of the next three weeks. */
export const daysOf = ({ places }: Course) =>
  places
    ? Array.from({ length: 10 }, (_, at) =>
        dayjs()
          .add(1 + at * 2, 'day')
          .format('YYYY-MM-DD'),
      )
    : []

export const slotsOf = (course: Course, day: string) => [
  { id: `${course.id}_${day}_1`, startTime: '08:30', endTime: '11:30' },
  { id: `${course.id}_${day}_2`, startTime: '13:30', endTime: '16:30' },
]

interface Reservation {
  slot: string
  projectId: string
  idCardNos: string[]
}
const reservations = new Map<string, Reservation>()

/** Others take places too: some days are free, some nearly full, and some booked up. */
function takenByOthers(course: Course, slot: string): number {
  const [, day = ''] = slot.split('_')
  const turn = daysOf(course).indexOf(day) % 4
  return [0, course.places - 2, course.places, Math.floor(course.places / 2)][turn] ?? course.places
}

const madeIn = (slot: string) => [...reservations.values()].filter((one) => one.slot === slot)

/** How many places a half day of a course has left. */
export function placesIn(slot: string): number {
  const course = courses.find(({ id }) => id === slot.split('_')[0])
  if (!course) return 0
  const own = madeIn(slot).reduce((sum, { idCardNos }) => sum + idCardNos.length, 0)
  return course.places - takenByOthers(course, slot) - own
}

export const placesOn = (course: Course, day: string) =>
  slotsOf(course, day).reduce((sum, { id }) => sum + placesIn(id), 0)

export const projectsOn = (course: Course, day: string) => {
  const slots = slotsOf(course, day).map(({ id }) => id)
  return slots.flatMap(madeIn).length + slots.filter((slot) => takenByOthers(course, slot)).length
}

/** Takes the places of a reservation; the same key again changes nothing. Tells whether there were enough. */
export function reserve(key: string, reservation: Reservation): boolean {
  if (reservations.has(key)) return true
  if (placesIn(reservation.slot) < reservation.idCardNos.length) return false
  reservations.set(key, reservation)
  return true
}

const hasPlace = (idCardNo: string) =>
  [...reservations.values()].some(({ idCardNos }) => idCardNos.includes(idCardNo))

function rowOf(member: Membership, at: number): TrainingPersonnelRow {
  const person = personOf(member.personId)
  const [latest] = passagesOf(member.projectId).filter((passage) => passage.member === member)
  const wasTrained = at % 3 === 0
  return {
    name: person?.name ?? '',
    sex: person?.gender === '1' ? '男' : '女',
    age: (person && ageOf(person)) ?? '',
    workType: member.trade,
    type: wasTrained ? 0 : latest ? 2 : 1,
    inTime: timeText(member.joinedAt),
    attendanceTime: latest ? timeText(latest.time) : '',
    trainingTime: wasTrained ? dayjs(member.joinedAt).add(1, 'day').format('YYYY-MM-DD') : '',
    reservationStatus: hasPlace(person?.idCardNo ?? '') ? 1 : 0,
    idCardNo: person?.idCardNo ?? '',
    companyName: member.company.companyName,
  }
}

/** The workers of a project, as the trainings know them. Whoever works at a desk needs none. */
export const trainees = (projectId: unknown) =>
  membersOf(projectId)
    .filter(({ trade }) => trade !== office)
    .map((member, at) => ({ member, row: rowOf(member, at) }))
