/*
 * Asks the project server for the totals, trends and single readings of water and electricity
 * meters. Both kinds are asked for in the same way, but their trends come back under different
 * field names, so a chart for both must map them first.
 */
import { read } from '../request'
import type { ListPage } from './paging'

/* Meters for water and electricity. */

export interface MeterReading {
  /** Unix seconds. */
  MeterReadingTime: number | null
  /**
   * It may come as text, so convert it before adding: "1" + 2 gives "12".
   */
  TotalUsedAmount: number | string
  EquipmentSn: string
}

export interface MeterReadingQuery {
  deviceType: string
  equipmentId: string
  limit: number
  page: number
  supervise_unique_id: string
  /** Local times with seconds; empty for no bound. */
  dateStart: string
  dateEnd: string
}

interface Meter {
  iot_unique_code: string
  supervise_unique_id: string
}

const meters = '/project-api/v3/project/equipment'

/** What was used in which time; each kind of meter counts three of them. */
export type MeterTotals = Partial<
  Record<'todayTotal' | 'monthTotal' | 'yearTotal' | 'accumulativeTotal', number | null>
>

export const waterMeter = (meter: Meter) =>
  read.post<MeterTotals | null>(`${meters}/water-meter-basic-statistic-info`, meter)
export const electricityDetail = (meter: Meter) =>
  read.post<MeterTotals | null>(`${meters}/electric-meter-basic-statistic-info`, meter)
export const waterMeterTrend = (meter: { iot_unique_code: string }) =>
  read.post<{ time: string; TotalUsedAmount: number | string }[] | null>(
    `${meters}/water-meter/last-30days-statistic-dataNew`,
    meter,
  )
/**
 * The same kind of trend as for water, with `Date` and `UsedValue` in place of `time` and
 * `TotalUsedAmount`. Either reply may be null.
 */
export const electricityTrend = (meter: { iot_unique_code: string }) =>
  read.post<{ Date: string; UsedValue: number | string }[] | null>(
    `${meters}/electric-meter/last-30days-statistic-dataNew`,
    meter,
  )
export const electricityRecord = (query: MeterReadingQuery) =>
  read.post<ListPage<MeterReading>>(`${meters}/deviceRecord`, query)
