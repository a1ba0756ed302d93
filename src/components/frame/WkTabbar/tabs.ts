/** A tab as the plan store lists it, with what else the bar understands. */
export interface Tab {
  /** Below the picture; "消息" and "AI助手" also tell of news. */
  name: string
  /** 1 messages, 2 plan, 3 AI assistant, 4 workbench, 5 me. */
  typeNum: number
  /** The picture of an AI assistant's tab. Another tab has one when this is set. */
  icon: string
  active_icon: string
  /** Names the picture below. */
  fontIcon: string
  path: string
  /** What a tap does in place of opening the page. */
  fn?: (params?: unknown) => unknown
  params?: unknown
  badge?: number | string
}

/** The tabs, with the backlog's total on the one that has a badge. */
export function withBacklog(tabs: readonly Tab[], total: number): Tab[] {
  const counted = tabs.findIndex((tab) => 'badge' in tab)
  return tabs.map((tab, index) => (index === counted ? { ...tab, badge: total > 99 ? '99+' : total } : tab))
}

/** The pictures by `fontIcon`, on a field of 24 × 24. */
export const icons: Record<string, string> = {
  'icon-liaotian-04': 'M4 5h16v11.5h-8.5L7 20v-3.5H4z',
  'icon-jihua': 'M9 5H5.5v15.5h13V5H15M9 3.5h6v3H9z',
  'icon-gengduo1': 'M5 16v-1.5a7 7 0 0 1 14 0V16M2.5 16h19v3h-19zM10 12V6h4v6',
  'icon-wode': 'M12 11.5a4 4 0 1 0 0-8 4 4 0 0 0 0 8zM4.5 20.5c0-4 3.4-6 7.5-6s7.5 2 7.5 6z',
}
