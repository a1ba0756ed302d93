/*
 * Answers questions about attendance on site: who came, how often, on how many days, and the clock
 * records of a day or month. Nothing is stored here; the figures are worked out on each request
 * from the passages through the gates and the memberships of a project. The usual path is to take
 * the passages of a period, group them by day, member or trade, and then shape or count the
 * groups. Rankings and lists are cut into pages last.
 */
import dayjs from 'dayjs'
import type {
  ArrivalSituation,
  AttendanceRankRow,
  ClockRecord,
  CurrentDate,
  Share,
  Statistics,
  attendanceList,
  attendanceNumber,
  attendanceRecord,
  dayattendanceRecord,
  daysApi,
  personTj,
  personnelAnalysis,
  workType,
  workTypeApi,
} from '@/utils/api/realname'
import { answers, numberOf, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { passagesOf, presentIn, type Passage } from '../site/passages.ts'
import { ageOf, personOf, type Person } from '../site/people.ts'
import { membersOf, type Membership } from '../site/memberships.ts'
import { timeText } from '../site/time.ts'

/**
 * A function and not a constant, because the server may run past midnight.
 */
const today = () => dayjs().startOf('day').valueOf()
/**
 * The day in the server's time zone. Somebody who comes at 22:00 and leaves at 06:00 has passages
 * on two days and is counted on both.
 */
const dayOf = ({ time }: Passage) => dayjs(time).format('YYYY-MM-DD')
/**
 * Gives milliseconds. A bound that the request leaves out falls back to `otherwise`, so `inPeriod`
 * reaches from the beginning until now.
 */
const momentOf = (text: unknown, otherwise: number) => (text ? dayjs(textOf(text)).valueOf() : otherwise)

/**
 * Groups appear in the order in which their keys are first met, and rows keep their order within a
 * group; the monthly lists rely on both. Objects as keys are compared by identity, so members and
 * companies must be the same objects throughout.
 */
function grouped<T, K>(rows: readonly T[], keyOf: (row: T) => K): Map<K, T[]> {
  const groups = new Map<K, T[]>()
  for (const row of rows) {
    const key = keyOf(row)
    const group = groups.get(key)
    if (group) group.push(row)
    else groups.set(key, [row])
  }
  return groups
}

/** How many fall into each category, the largest first. */
const shares = (names: readonly string[]): Share[] =>
  [...grouped(names, (name) => name)]
    .map(([key, { length }]) => ({ key, value: length }))
    .sort((one, other) => other.value - one.value)

/** The passages between the two times of the request. */
const inPeriod = ({ body }: Ask) =>
  passagesOf(body.projectId, momentOf(body.startTime, 0), momentOf(body.endTime, Date.now()))

/**
 * Each member once, however often they went through a gate.
 */
const membersIn = (passages: readonly Passage[]) => [...new Set(passages.map(({ member }) => member))]
/**
 * Counts days with at least one passage: in and out on Monday and in on Tuesday make 2. The totals
 * by trade add this up per member, so two people on the same day count as 2.
 */
const daysIn = (passages: readonly Passage[]) => new Set(passages.map(dayOf)).size

const asClockRecord = ({ time, gate, inOrOut }: Passage): ClockRecord => ({
  time: dayjs(time).format('MM-DD HH:mm:ss'),
  deviceName: gate,
  clockMethod: '人脸识别',
  inOrOut: inOrOut === 'IN' ? '进' : '出',
})

/**
 * The tests run upwards and each limit belongs to the next group: 30 falls into `30-39岁` and 50
 * into `50岁以上`.
 */
const ageGroup = (person: Person) => {
  const age = ageOf(person) ?? NaN
  return age < 30 ? '30岁以下' : age < 40 ? '30-39岁' : age < 50 ? '40-49岁' : '50岁以上'
}
/**
 * The keys are the values of `type` in the request. For a type not listed here no member gets a
 * name, and the chart is empty. A home town counts by its first two characters, so `江苏省南京市` falls
 * under `江苏`.
 */
const categories: Record<string, (person: Person, member: Membership) => string> = {
  gender: ({ gender }) => (gender === '1' ? '男' : '女'),
  hometown: ({ nativePlace }) => nativePlace.slice(0, 2) || '未登记',
  age: ageGroup,
  workType: (_person, { trade }) => trade,
}

/** Everybody who was there in the period, with a figure, the greatest first. */
function ranking(ask: Ask, figureOf: (passages: readonly Passage[]) => Partial<AttendanceRankRow>) {
  // Starts from the passages, so a member who never came in the period has no row at all, not one
  // with a zero.
  const rows = [...grouped(inPeriod(ask), ({ member }) => member)].flatMap(([member, passages]) => {
    const person = personOf(member.personId)
    // Drops members without a known person as well as those whose name does not contain the search
    // text.
    if (!person?.name.includes(textOf(ask.body.userName))) return []
    return {
      userName: person.name,
      workType: member.trade,
      companyName: member.company.companyName,
      headPic: person.avater,
      mobile: Number(person.id) % 7 ? person.mobile : '',
      idCard: person.idCardNo,
      ...figureOf(passages),
    }
  })
  // Reads whichever figure the caller supplied, the number of passages or the number of days.
  const figure = ({ count, days }: AttendanceRankRow) => count ?? days ?? 0
  // Sorted before the page is cut, so the ranking runs on from one page to the next.
  rows.sort((one, other) => figure(other) - figure(one))
  return { records: slice(rows, ask.body), total: rows.length }
}

/** One's own passages in a project. */
const ownPassages = ({ me, body }: Ask, from?: number, to?: number) =>
  passagesOf(body.projectId, from, to).filter(({ member }) => member.personId === me.id)

/**
 * Requests name their period in different units: `staTime` is multiplied by 1000 to get
 * milliseconds, months come without a day and get `-01` appended, and others send times that dayjs
 * reads as they are. Each handler must convert its own before calling `passagesOf`.
 */
export default answers({
  'POST /project-api/v3/project-personnel/personnel-statistics': ({ body }): ReplyTo<typeof Statistics> => ({
    allPersonnel: membersOf(body.projectId).length,
    todayAttendanceCount: membersIn(passagesOf(body.projectId, today())).length,
    present: presentIn(body.projectId).length,
  }),
  'POST /open-api/supervise/project/personnel/personnel-analysis': ({
    body,
  }): ReplyTo<typeof personnelAnalysis> =>
    shares(
      membersOf(body.projectId).flatMap((member) => {
        const person = personOf(member.personId)
        // An empty array makes `flatMap` skip the member, be it for an unknown person or an
        // unknown type.
        return (person && categories[textOf(body.type)]?.(person, member)) ?? []
      }),
    ),
  'POST /project-api/v3/project-personnel/attendance-work-type': ({ body }): ReplyTo<typeof workTypeApi> =>
    shares(
      membersIn(passagesOf(body.projectId, numberOf(body.staTime) * 1000, numberOf(body.endTime) * 1000)).map(
        ({ trade }) => trade,
      ),
    ),
  'POST /app-api/attendance/doris/new/attendance-list': (ask): ReplyTo<typeof attendanceList> => {
    // One row for each passage, so the same person appears as often as they went through. The name
    // filter comes before the page, and `total` counts the filtered rows.
    const rows = inPeriod(ask).flatMap(({ member, time, gate, inOrOut }) => {
      const person = personOf(member.personId)
      if (!person?.name.includes(textOf(ask.body.name))) return []
      return {
        headPicUrl: person.avater,
        personnelName: person.name,
        deptName: member.department.departmentName,
        companyName: member.company.companyName,
        attendanceTime: timeText(time),
        equipmentName: gate,
        inOrOut,
      }
    })
    return { records: slice(rows, ask.body), total: rows.length }
  },
  'POST /app-api/attendance/v3/monthly-list': (ask): ReplyTo<typeof attendanceRecord> => {
    const month = dayjs(`${textOf(ask.body.monthTime)}-01`)
    const passages = ownPassages(ask, month.valueOf(), month.endOf('month').valueOf())
    // Days without a passage are absent. The date is cut to the day of the month, so `2024-05-07`
    // becomes `07`.
    return [...grouped(passages, dayOf)].map(([day, own]) => ({
      date: day.slice(8),
      records: own.map((passage) => ({
        ...asClockRecord(passage),
        departmentName: passage.member.department.departmentName,
        companyName: passage.member.company.companyName,
      })),
    }))
  },
  'POST /app-api/attendance/v3/day-list': (ask): ReplyTo<typeof dayattendanceRecord> => {
    const day = dayjs(textOf(ask.body.dayTime))
    const records = ownPassages(ask, day.valueOf(), day.endOf('day').valueOf()).map(asClockRecord)
    // Gives one entry for the day even when its records are empty, unlike the monthly list.
    return [{ date: textOf(ask.body.dayTime), records }]
  },
  'POST /app-api/attendance/statistics': (ask): ReplyTo<typeof personTj> => ({
    total: daysIn(ownPassages(ask)),
    monthTotal: daysIn(ownPassages(ask, dayjs().startOf('month').valueOf())),
  }),

  'POST /api/project/real/attendance/CurrentDate': (ask): ReplyTo<typeof CurrentDate> => {
    const there = membersIn(inPeriod(ask))
    // Grouped by membership and not by passages, so a company whose people all stayed away is
    // still listed, with 0 workers.
    return [...grouped(membersOf(ask.body.projectId), ({ company }) => company)].map(
      ([company, { length }]) => ({
        companyName: company.companyName,
        employees: length,
        workers: there.filter((member) => member.company === company).length,
      }),
    )
  },
  'POST /api/project/real/attendance/workType': (ask): ReplyTo<typeof workType> =>
    [...grouped(inPeriod(ask), ({ member }) => member.trade)]
      .map(([workType, passages]) => ({
        workType,
        totalDays: [...grouped(passages, ({ member }) => member).values()]
          .map(daysIn)
          .reduce((sum, days) => sum + days, 0),
      }))
      .sort((one, other) => other.totalDays - one.totalDays),
  'POST /api/project/real/attendance/times': (ask): ReplyTo<typeof attendanceNumber> =>
    ranking(ask, ({ length }) => ({ count: length })),
  'POST /api/project/real/attendance/days': (ask): ReplyTo<typeof daysApi> =>
    ranking(ask, (passages) => ({ days: daysIn(passages) })),
  'POST /api/project/real/attendance/detail': ({ body }): ReplyTo<typeof ArrivalSituation> => {
    const month = dayjs(`${textOf(body.monthDate)}-01`)
    // The person is found by the number of their identity card, since the request carries no
    // person id.
    const passages = passagesOf(body.projectId, month.valueOf(), month.endOf('month').valueOf()).filter(
      ({ member }) => personOf(member.personId)?.idCardNo === textOf(body.idCardNo),
    )
    // The status takes the first passage of each day for the latest one. That holds only as long
    // as `passagesOf` gives the newest first and `grouped` keeps the order.
    return [...grouped(passages, dayOf)].map(([date, own]) => ({
      date,
      // Who never left has forgotten the gate, unless the day goes on.
      status: own[0]?.inOrOut === 'OUT' || date === dayjs().format('YYYY-MM-DD') ? '正常' : '异常',
      list: own.map(asClockRecord),
    }))
  },
})
