import dayjs from 'dayjs'
import type { AiRecognitionCount } from '@/utils/api/recognitions'

/** Whoever runs a site wants to read that there was none of these. */
const always = ['未佩戴安全帽', '未穿反光衣']

/** What was recognised, without what is as it should be. */
export const shownCounts = (counts: readonly AiRecognitionCount[]) =>
  counts.filter(({ Key, Value }) => Key !== '正常' && (Number(Value) !== 0 || always.includes(Key)))

export const trendLines = [
  ['未佩戴安全帽', 'wpdaqm'],
  ['未穿反光衣', 'wcfgy'],
  ['抽烟', 'cy'],
  ['打手机', 'dsj'],
] as const

/** Within a day, the hour tells more. */
export const labelOf = (date?: string | null) =>
  date?.includes(' ') ? dayjs(date).format('HH:mm') : (date ?? '')
