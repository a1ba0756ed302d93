import { dayIn } from '@/functions/dates'
import {
  electricityDetail,
  electricityTrend,
  waterMeter,
  waterMeterTrend,
  type MeterTotals,
} from '@/utils/api/meters'

/** A meter, as the calls of its kind take it. */
interface Ask {
  iot_unique_code: string
  supervise_unique_id: string
}

interface MeterKind {
  /** What it measures, in one sign. */
  medium: string
  unit: string
  use: (meter: Ask) => Promise<{ data: MeterTotals | null }>
  totals: readonly (readonly [label: string, field: keyof MeterTotals])[]
  trendTitle: string
  trend: (meter: Ask) => Promise<{ day: string; value: number | string }[]>
}

/** What tells the two pages of meters apart. */
export const meterKinds = {
  WaterMeter: {
    medium: '水',
    unit: 'm³',
    use: waterMeter,
    totals: [
      ['当日用水量', 'todayTotal'],
      ['本月用水量', 'monthTotal'],
      ['累计用水量', 'accumulativeTotal'],
    ],
    trendTitle: '近30天累计用水走势',
    trend: async ({ iot_unique_code }) =>
      ((await waterMeterTrend({ iot_unique_code })).data ?? []).map(({ time, TotalUsedAmount }) => ({
        day: dayIn(time),
        value: TotalUsedAmount,
      })),
  },
  ElectricMeter: {
    medium: '电',
    unit: 'Kwh',
    use: electricityDetail,
    totals: [
      ['今年用电量', 'yearTotal'],
      ['本月用电量', 'monthTotal'],
      ['当日用电量', 'todayTotal'],
    ],
    trendTitle: '近7天累计用电走势',
    trend: async ({ iot_unique_code }) =>
      ((await electricityTrend({ iot_unique_code })).data ?? []).map(({ Date: day, UsedValue }) => ({
        day: dayIn(day),
        value: UsedValue,
      })),
  },
} satisfies Record<string, MeterKind>

export type MeterName = keyof typeof meterKinds
