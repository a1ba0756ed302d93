/*
 * Computes the figures of the statistics pages afresh on each call, from members, gate passages,
 * alarms, approvals, inspections and money. Most calls follow one path: spanOf reads the asked
 * time, the rows within it are picked, grouped sorts them into named groups, and daysOf supplies
 * the days of a chart. Families of similar calls come from factories such as alarmTotal,
 * approvalFigures and rectifications, which are given what differs and return the answer function.
 * The money calls share moneyOf, which offers each sum for the asked span and for all time.
 */
import dayjs from 'dayjs'
import type {
  iotAlarmTotals,
  projectanalysis,
  projectexpenditure,
  projectincomen,
  realAttendance,
  realCompany,
  realStatistics,
  rstatisticsSafety,
  statistic,
} from '@/utils/api/statistics'
import { answers, numberOf, textOf, type Answer, type Ask, type ReplyTo } from '../answers.ts'
import { alarms } from '../site/alarms.ts'
import { approvals, titleOf, type Approval } from '../site/approvals.ts'
import type { DeviceKind } from '../site/devices.ts'
import { inspectionsOf, type Family } from '../site/inspections.ts'
import { currentMembership, departures, membershipIn, membersOf } from '../site/memberships.ts'
import { moneyFor, type Purpose } from '../site/money.ts'
import { passagesOf } from '../site/passages.ts'
import { personOf } from '../site/people.ts'

/**
 * Both ends are in milliseconds and both belong to the span.
 */
type Span = [from: number, to: number]
/**
 * Some calls name the start startTime and others beginTime; startTime wins if both are there.
 */
const spanOf = ({ body }: Ask): Span => [
  dayjs(textOf(body.startTime ?? body.beginTime)).valueOf(),
  dayjs(textOf(body.endTime)).valueOf(),
]
const within = ([from, to]: Span, at: number) => at >= from && at <= to

/**
 * The one day format here. Days are compared as text, so charts and counts must both get theirs
 * from this.
 */
const dayOf = (at: number) => dayjs(at).format('YYYY-MM-DD')
/** The days of a span that have come. */
function daysOf([from, to]: Span): string[] {
  // Days still to come are left out, so a month asked for on its 10th gives 10 days instead of a
  // tail of zeros.
  const last = Math.min(to, Date.now())
  const days: string[] = []
  for (let day = dayjs(from); day.valueOf() <= last; day = day.add(1, 'day')) days.push(dayOf(day.valueOf()))
  return days
}

/**
 * The largest group comes first, and equal ones keep the order in which they first appeared. A
 * group exists because a row created it, so none is empty; callers rely on that when they read the
 * first row.
 */
function grouped<T>(rows: readonly T[], nameOf: (row: T) => string): [string, T[]][] {
  const groups = new Map<string, T[]>()
  for (const row of rows) groups.set(nameOf(row), [...(groups.get(nameOf(row)) ?? []), row])
  return [...groups].sort(([, one], [, other]) => other.length - one.length)
}

/** Who was on the site on which day, once each. */
const attendances = (projectId: unknown, [from, to]: Span) => [
  ...new Map(
    passagesOf(projectId, from, to).map(({ member, time }) => [
      `${member.projectUserId} ${dayOf(time)}`,
      { member, day: dayOf(time) },
    ]),
  ).values(),
]

/**
 * Paid per person and day of attendance: 10 such days make 3200.
 */
const dailyWage = 320

/** How each kind of alarm is called in the figures of its device. */
const alarmKeys: Record<string, [kind: DeviceKind, keys: Record<string, string>]> = {
  'project/iotTowerCraneRealtime': [
    'TowerCrane',
    {
      DipAngleAlarm: 'angleAlarmTotal',
      HeightLimitAlarm: 'heightAlarmTotal',
      MarginLimitAlarm: 'marginAlarmTotal',
      MomentLimitAlarm: 'momentAlarmTotal',
      WeightLimitAlarm: 'weightAlarmTotal',
    },
  ],
  'project-app/iotDustNoise': [
    'DustNoise',
    { 噪音: 'noiseAlarmTotal', PM10: 'pm10AlarmTotal', 'PM2.5': 'pm25AlarmTotal' },
  ],
  'project/iotElevatorRealtime': [
    'Elevator',
    {
      HeightLimitAlarm: 'heightAlarmTotal',
      GateLockStatusAlarm: 'lockAlarmTotal',
      SpeedLimitAlarm: 'peedAlarmTotal',
      NumberOfPeopleLimitAlarm: 'peopleAlarmTotal',
      WeightLimitAlarm: 'weightAlarmTotal',
    },
  ],
  'project/iotAiImageRealtime': [
    'AIImage',
    { 未穿反光衣: 'reflectiveAlarmTotal', 未佩戴安全帽: 'safetyAlarmTotal' },
  ],
  'project/iotEdgeRealtime': [
    'EdgeProtection',
    {
      CiLock1: 'ciOneAlarmTotalVo',
      LineLock1: 'lockOneAlarmTotalVo',
      BodyNear: 'nearAlarmTotalVo',
      SosHelp: 'sosAlarmTotalVo',
    },
  ],
  'project/iotSmartHelmetRealtime': ['SmartHelmet', { 体温: 'bodyTemperatureAlarmTotal' }],
  'project/iotUnloadRealtime': ['Unload', { weightA: 'weightAlarmTotal', biasA: 'biasAlarmTotal' }],
  'project/iotDeepFoundationPitPoint': ['Pit', { 位移: 'AlarmTotal' }],
  'project/iotSmogRealtime': [
    'Smog',
    { 低压报警: 'pressureAlarmTotalVo', 报警复位: 'resetTingAlarmTotalVo', 烟雾报警: 'smogAlarmTotalVo' },
  ],
}

/**
 * Makes the answer for one kind of device. The keys map an alarm's type to the field name the page
 * expects. The project comes from the current membership, as the query carries just the time, in
 * milliseconds.
 */
const alarmTotal =
  (kind: DeviceKind, keys: Record<string, string>): Answer =>
  ({ me, query }): ReplyTo<typeof iotAlarmTotals> => {
    const span: Span = [numberOf(query.startTimeMillisecond), numberOf(query.endTimeMillisecond)]
    const projectId = currentMembership(me)?.projectId
    const found = alarms.filter(
      ({ device, at }) => device.kind === kind && device.projectId === projectId && within(span, at),
    )
    // Runs for each day and type, giving 0 where nothing happened, so all days carry the same
    // fields.
    const countOf = (day: string, type: string) =>
      found.filter((alarm) => alarm.type === type && dayOf(alarm.at) === day).length
    // The overall total counts all alarms found, including types that have no key, so it can
    // exceed the sum of the daily figures.
    return {
      alarmTotal: found.length,
      alarmInfoTotals: daysOf(span).map((day) => ({
        day,
        alarmInfoTotals: Object.fromEntries(
          Object.entries(keys).map(([type, key]) => [key, countOf(day, type)]),
        ),
      })),
    }
  }

/**
 * Turns milliseconds into hours with one decimal: 5,400,000 gives 1.5. The Number drops a trailing
 * zero, so two hours read 2, not 2.0.
 */
const inHours = (time: number) => Number((time / 3_600_000).toFixed(1))
/** From the application to the latest decision. */
const lasted = ({ at, log }: Approval) => Math.max(0, (log.at(-1)?.at ?? at) - at)

/**
 * The two approval calls differ just in belongs, which tells by the record whether an approval
 * counts for them.
 */
const approvalFigures =
  (belongs: (approval: Approval) => boolean): Answer =>
  (ask): ReplyTo<typeof statistic> => {
    // An approval falls into the span by when it was applied for, not when it was decided. It
    // counts for the project through its applicant, who must have a membership there.
    const found = approvals.filter(
      (one) =>
        belongs(one) && within(spanOf(ask), one.at) && !!membershipIn(ask.body.projectId, one.applicant),
    )
    const timeOf = (some: readonly Approval[]) => some.reduce((sum, one) => sum + lasted(one), 0)
    // Kept in milliseconds, so the shares are worked out before any rounding to hours. Groups of 6
    // and 2 hours get ratios of 75 and 25. When no time has passed at all, the ratio is 0 instead
    // of a division by zero.
    const all = timeOf(found)
    return {
      num: found.length,
      averageTime: found.length ? inHours(all / found.length) : 0,
      processQuantityAndTimeConsumptionVOList: grouped(found, titleOf).map(([processName, own]) => ({
        processName,
        num: own.length,
        timeConsumption: `${inHours(timeOf(own))}小时`,
        timeConsumptionRatio: all ? Math.round((timeOf(own) / all) * 100) : 0,
      })),
    }
  }

/**
 * Serves safety and quality alike; topic names the field of about by which the findings are sorted
 * into types.
 */
const rectifications =
  (family: Family, topic: string): Answer =>
  (ask): ReplyTo<typeof rstatisticsSafety> => {
    const span = spanOf(ask)
    const found = inspectionsOf(family, ask.body.projectId).filter(({ at }) => within(span, at))
    // A missing or empty topic falls under 其他. The groups are made once and used for both typeList
    // and chartList, which therefore list the types in the same order.
    const types = grouped(found, ({ about }) => about[topic] || '其他')
    // The ratio keeps one decimal: 1 of 3 gives 33.3%. With nothing found there are no types
    // either, so the division by found.length never runs on zero.
    return {
      auditList: {
        total: found.length,
        list: grouped(found, ({ state }) => state).map(([status, own]) => ({ status, count: own.length })),
      },
      typeList: types.map(([type, own]) => ({
        type,
        typeCount: own.length,
        ratio: `${Math.round((own.length / found.length) * 1000) / 10}%`,
      })),
      chartList: types.map(([type, own]) => ({
        type,
        list: daysOf(span).map((day) => ({ day, count: own.filter(({ at }) => dayOf(at) === day).length })),
      })),
    }
  }

/**
 * Sorts the purposes of spending into the categories of the cost chart. Interest counts as
 * indirect cost here, while the expenditure call shows the two apart.
 */
const costs: Record<string, Purpose[]> = {
  人工费: ['wages'],
  材料费: ['material'],
  机械费: ['machines'],
  分包费: ['subcontract'],
  间接费: ['indirect', 'interest'],
}
/**
 * Total spending is built from the categories, so a purpose added to one of them enters the totals
 * as well.
 */
const spending = Object.values(costs).flat()

/** The money of the asked project: in the asked days, and in all. */
const moneyOf = (ask: Ask) => ({
  // The span is spread into the from and to arguments of moneyFor; the sum for all time simply
  // leaves them out.
  period: (...purposes: Purpose[]) => moneyFor(ask.body.projectId, purposes, ...spanOf(ask)),
  all: (...purposes: Purpose[]) => moneyFor(ask.body.projectId, purposes),
})
/**
 * A percentage with one decimal, 0 when the whole is 0: 1 of 3 gives 33.3.
 */
const percent = (part: number, whole: number) => (whole ? Math.round((part / whole) * 1000) / 10 : 0)

export default answers({
  'POST /api/project/real/statistics': (ask): ReplyTo<typeof realStatistics> => {
    const { projectId } = ask.body
    const span = spanOf(ask)
    const members = membersOf(projectId)
    // The stored project id is text, so the asked one is turned into text before the strict
    // comparison.
    const left = departures.filter(({ member }) => member.projectId === textOf(projectId))
    const found = attendances(projectId, span)
    // Attendance holds one entry per member and day. Someone who came on two days adds 2 to the
    // chart, one on each day, but 1 to realAttendanceUserCount. The info block ignores the asked
    // span: it counts current and departed members together and prices all attendance up to now.
    return {
      currentProjectUserCount: members.length,
      realAttendanceUserCount: new Set(found.map(({ member }) => member)).size,
      newProjectUserCount: members.filter(({ joinedAt }) => within(span, joinedAt)).length,
      outProjectUserCount: left.filter(({ at }) => within(span, at)).length,
      info: {
        count: members.length + left.length,
        amount: attendances(projectId, [0, Date.now()]).length * dailyWage,
      },
      chart: daysOf(span).map((day) => ({
        day,
        attendanceCounts: found.filter((one) => one.day === day).length,
      })),
    }
  },
  'POST /api/project/real/attendance': (ask): ReplyTo<typeof realAttendance> =>
    grouped(attendances(ask.body.projectId, spanOf(ask)), ({ member }) => member.projectUserId)
      .slice(0, 5)
      .flatMap(([, own]) => {
        // The five members with the most days arrive here, as grouped sorts by size before the
        // cut. All rows of a group share one member, so the first is enough.
        const { personId, trade, company } = own[0]!.member
        const userName = personOf(personId)?.name ?? ''
        return { userName, count: own.length, workType: trade, companyName: company.companyName }
      }),
  'POST /api/project/real/company': (ask): ReplyTo<typeof realCompany> => {
    const span = spanOf(ask)
    const found = attendances(ask.body.projectId, span)
    // Companies come from the current members, so one without any gets no row, even if people left
    // it within the span.
    return grouped(membersOf(ask.body.projectId), ({ company }) => company.companyName).map(
      ([companyName, members]) => ({
        companyName,
        companyType: members[0]!.company.companyType,
        realAttendanceUserCount: new Set(
          found.filter(({ member }) => members.includes(member)).map(({ member }) => member),
        ).size,
        currentProjectUserCount: members.length,
        newProjectUserCount: members.filter(({ joinedAt }) => within(span, joinedAt)).length,
        outProjectUserCount: departures.filter(
          ({ member, at }) => member.company === members[0]!.company && within(span, at),
        ).length,
      }),
    )
  },

  ...Object.fromEntries(
    Object.entries(alarmKeys).map(([path, [kind, keys]]) => [
      `GET /api/${path}/alarmTotal`,
      alarmTotal(kind, keys),
    ]),
  ),

  'POST /api/process/approval/statistic/oa': approvalFigures(({ record }) => !record),
  'POST /api/process/approval/statistic': approvalFigures(({ record }) => !!record),

  'POST /api/statistics/safety': rectifications('secure', 'section'),
  'POST /api/statistics/quality': rectifications('quality', 'sszy'),

  'POST /erp-api/contract/revenue/app/project/income': (ask): ReplyTo<typeof projectincomen> => {
    const { period, all } = moneyOf(ask)
    // The first three figures cover the asked span, the others all time. What is invoiced but
    // unpaid is a running balance, so it takes the cumulative sums.
    return {
      contractPerformance: period('performance'),
      collectionAmount: period('collected'),
      collectionRatio: percent(period('collected'), period('performance')),
      cumulativeContractPerformance: all('performance'),
      cumulativeCollectionAmount: all('collected'),
      cumulativeCollectionRatio: percent(all('collected'), all('performance')),
      invoicedUnpaid: all('invoiced') - all('collected'),
    }
  },
  'POST /erp-api/expense/contract/app/project/expenditure': (ask): ReplyTo<typeof projectexpenditure> => {
    const { period, all } = moneyOf(ask)
    // Contract performance adds up subcontracts, material and machines; wages, indirect costs and
    // interest enter just the total expenditure.
    return {
      contractPerformance: period('subcontract', 'material', 'machines'),
      totalExpenditure: period(...spending),
      subcontractPayment: period('subcontract'),
      indirectExpense: period('indirect'),
      loanInterest: period('interest'),
      cumulativeContractPerformance: all('subcontract', 'material', 'machines'),
      cumulativeTotalExpenditure: all(...spending),
      cumulativeSubcontractPayment: all('subcontract'),
      cumulativeIndirectExpense: all('indirect'),
      cumulativeLoanInterest: all('interest'),
      invoicedUnpaid: all('machines') / 10,
    }
  },
  'POST /erp-api/expense/contract/app/project/cost/analysis': (ask): ReplyTo<typeof projectanalysis> => {
    const { period, all } = moneyOf(ask)
    // Takes either period or all as its sum, so both distributions use the same categories in the
    // same order.
    const shares = (sum: typeof all) =>
      Object.entries(costs).map(([key, purposes]) => ({ key, bdValue: sum(...purposes) }))
    // The distribution for the span drops categories without money, while the cumulative one keeps
    // all five, zeros included.
    return {
      costAmount: period(...spending),
      cumulativeCostAmount: all(...spending),
      costDistribution: shares(period).filter(({ bdValue }) => bdValue),
      cumulativeCostDistribution: shares(all),
    }
  },
})
