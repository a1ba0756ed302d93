import { planURL } from '@/settings'
import { read } from '../request'

/* What the statistics of a project sum up between two times. */

interface Period {
  projectId: string
  startTime: string
  endTime: string
}

export interface RealNameStatistics {
  currentProjectUserCount?: number
  realAttendanceUserCount?: number
  newProjectUserCount?: number
  outProjectUserCount?: number
  /** Since the project began: who has worked, and what was paid in yuan. */
  info?: { count?: number; amount?: number } | null
  chart?: { day: string; attendanceCounts: number }[] | null
}

export interface AttendanceRow {
  userName: string
  count: number
  workType: string
  companyName: string
}

export interface CompanyRow {
  companyName: string
  companyType: string
  realAttendanceUserCount: number
  currentProjectUserCount: number
  newProjectUserCount: number
  outProjectUserCount: number
}

export const realStatistics = (ask: Period) =>
  read.post<RealNameStatistics | null>('/plan-api/project/real/statistics', ask)
export const realAttendance = (ask: Period) =>
  read.post<AttendanceRow[] | null>('/plan-api/project/real/attendance', ask)
export const realCompany = (ask: Period) =>
  read.post<CompanyRow[] | null>('/plan-api/project/real/company', ask)

/** The alarms of a kind of device in the current project, by day and by what went wrong. */
export interface IotAlarmTotals {
  alarmTotal: number
  alarmInfoTotals?: { day: string; alarmInfoTotals: Record<string, number | string> }[] | null
  /** The platform behind the server may fail for itself. */
  error?: boolean
  errorMessage?: string
}

/** Where each kind has them. */
const alarmTotals = {
  TowerCrane: 'project/iotTowerCraneRealtime',
  DustNoise: 'project-app/iotDustNoise',
  Elevator: 'project/iotElevatorRealtime',
  AIImage: 'project/iotAiImageRealtime',
  EdgeProtection: 'project/iotEdgeRealtime',
  SmartHelmet: 'project/iotSmartHelmetRealtime',
  Unload: 'project/iotUnloadRealtime',
  Pit: 'project/iotDeepFoundationPitPoint',
  Smog: 'project/iotSmogRealtime',
} as const
export type AlarmingKind = keyof typeof alarmTotals

/** Between two moments, in milliseconds. */
export const iotAlarmTotals = (kind: AlarmingKind, start: number, end: number) =>
  read.get<IotAlarmTotals>(`/plan-api/${alarmTotals[kind]}/alarmTotal`, {
    startTimeMillisecond: start,
    endTimeMillisecond: end,
  })

export interface ApprovalStatistic {
  num?: number
  /** In hours. */
  averageTime?: number
  processQuantityAndTimeConsumptionVOList?: ProcessTimeEntry[] | null
}

export interface ProcessTimeEntry {
  processName: string
  num: number
  timeConsumption: number | string
  /** Its part of all the time, in per cent. */
  timeConsumptionRatio: number
}

type ApprovalPeriod = Omit<Period, 'startTime'> & { beginTime: string }
const approvals = `${planURL}/api/process/approval/statistic`

/** Of the office, and of the site's business. */
export const statisticoa = (ask: ApprovalPeriod) =>
  read.post<ApprovalStatistic | null>(`${approvals}/oa`, ask)
export const statistic = (ask: ApprovalPeriod) => read.post<ApprovalStatistic | null>(approvals, ask)

/** What inspections have found, and how much of it has been put right. */
export interface RectificationStatistic {
  /** "DZG" waits for its rectification, "DSH" for its review, "SHTG" is done. */
  auditList: { total: number; list: { status: string; count: number }[] | null } | null
  typeList: { type: string; typeCount: number; ratio: string }[] | null
  chartList: { type: string; list: { day: string; count: number }[] }[] | null
}

export const rstatisticsSafety = (ask: Period) =>
  read.post<RectificationStatistic>('/plan-api/statistics/safety', ask)
export const rstatisticsQuality = (ask: Period) =>
  read.post<RectificationStatistic>('/plan-api/statistics/quality', ask)

/** Amounts in yuan, as the server writes them; `cumulative…` counts from the beginning of the project. */
type Amount = number | string | null

export interface ProjectIncomeFigures {
  contractPerformance?: Amount
  collectionAmount?: Amount
  /** Per cent. */
  collectionRatio?: Amount
  cumulativeContractPerformance?: Amount
  cumulativeCollectionAmount?: Amount
  cumulativeCollectionRatio?: Amount
  invoicedUnpaid?: Amount
}

export interface ProjectExpenditureFigures {
  contractPerformance?: Amount
  totalExpenditure?: Amount
  subcontractPayment?: Amount
  indirectExpense?: Amount
  loanInterest?: Amount
  cumulativeContractPerformance?: Amount
  cumulativeTotalExpenditure?: Amount
  cumulativeSubcontractPayment?: Amount
  cumulativeIndirectExpense?: Amount
  cumulativeLoanInterest?: Amount
  invoicedUnpaid?: Amount
}

export interface CostShare {
  key: string
  bdValue: Amount
}

export interface ProjectCostAnalysis {
  costAmount?: Amount
  cumulativeCostAmount?: Amount
  costDistribution?: CostShare[] | null
  cumulativeCostDistribution?: CostShare[] | null
}

export const projectincomen = (ask: Period) =>
  read.post<ProjectIncomeFigures | null>('/erp-api/contract/revenue/app/project/income', ask)
export const projectexpenditure = (ask: Period) =>
  read.post<ProjectExpenditureFigures | null>('/erp-api/expense/contract/app/project/expenditure', ask)
export const projectanalysis = (ask: Period) =>
  read.post<ProjectCostAnalysis | null>('/erp-api/expense/contract/app/project/cost/analysis', ask)
