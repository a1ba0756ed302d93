import type { AlarmRecord } from '@/utils/api/alarms'

/** The colours of tags. */
export type Tone = 'primary' | 'success' | 'warning' | 'danger' | 'violet' | 'default'

export interface Kind {
  text: string
  tone: Tone
}

/** The states of a to-do. */
export const AgencyTypes: Record<string, Kind> = {
  PROCESSED: { text: '待审批', tone: 'warning' },
  PENDING: { text: '待处理', tone: 'primary' },
  PASS: { text: '已完成', tone: 'success' },
  REJECT: { text: '已拒绝', tone: 'danger' },
  CLOSE: { text: '已关闭', tone: 'default' },
}

export const RiskTypes: Record<string, Kind> = {
  CRITICAL: { text: '重要且紧急', tone: 'danger' },
  HIGH: { text: '重要不紧急', tone: 'warning' },
  MEDIUM: { text: '紧急不重要', tone: 'warning' },
  LOW: { text: '不紧急不重要', tone: 'default' },
}

/** How a handling is reviewed. Records name it by its text. */
export const ApproveMetTypes: Record<string, Kind> = {
  AI: { text: 'AI审核', tone: 'primary' },
  PER: { text: '人工审核', tone: 'warning' },
  AP: { text: 'AI加人工审核', tone: 'violet' },
}

const categoryTones: Record<string, Tone> = {
  person: 'primary',
  ai: 'violet',
  manage: 'warning',
  environment: 'success',
  vehicle: 'danger',
}
export const toneOfCategory = (key: string): Tone => categoryTones[key] ?? 'default'

/** A table as choices, with one for all of it. */
export const choicesOf = (kinds: Record<string, Kind>, all: string) => [
  { text: all, value: '' },
  ...Object.entries(kinds).map(([value, { text }]) => ({ text, value })),
]

export const categoriesOf = ({ categoryCode }: Pick<AlarmRecord, 'categoryCode'>): string[] =>
  (categoryCode ?? '')
    .split(',')
    .map((key) => key.trim())
    .filter(Boolean)

/** Somebody has said what was done about it. */
export const isHandled = ({ processUserName, processTime, processResult }: AlarmRecord) =>
  !!(processUserName || processTime || processResult)

/** Somebody entered it; no device did. */
export const isByHand = (record: Pick<AlarmRecord, 'categoryCode'>) => categoriesOf(record).includes('manual')
