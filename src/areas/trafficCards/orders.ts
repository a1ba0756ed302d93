import type { AdTask, CardLogistics } from '@/utils/api/traffic'

/** What the rules of a card say wherever one is claimed. */
export const terms = [
  '1.需详细填写收件信息，避免无法签收;',
  '2.一个人同时只能绑定一张卡，若遗失则解绑后重新领取新卡;',
  '3.提交后3个工作日内将安排快递配送，请保持电话畅通;',
]

/** How long a reward holds. */
export const validity: Record<number, string> = { 1: '1日', 2: '7日', 3: '本月有效', 4: '下月生效' }

/** Where the ads of a task are shown. */
export const adPages: Record<number, string> = {
  1: '/pages/internetTraffic/csj-ad',
  2: '/pages/internetTraffic/rewarded',
  3: '/pages/internetTraffic/baidu-ad',
}

export const isDone = ({ adNumber, adNumberOk }: AdTask) => adNumberOk === adNumber

export interface TraceEntry {
  context: string
  time?: string
}

/** The way of a parcel, the latest first. One that hasn't left, or that can't be read, has none. */
export function traceOf({ logisticsInfo }: CardLogistics): readonly TraceEntry[] {
  if (!logisticsInfo) return []
  try {
    const { returnCode, message, data } = JSON.parse(logisticsInfo) as {
      returnCode?: number | string
      message?: string
      data?: TraceEntry[]
    }
    if (Number(returnCode) === 500) return message ? [{ context: message }] : []
    return Array.isArray(data) ? data : []
  } catch {
    return []
  }
}
