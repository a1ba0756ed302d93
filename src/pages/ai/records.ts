import type { ChartData } from '@/components/show/Chart/option'
import { readJson } from '@/platform/pages'
import type { PlainMessage } from '@/utils/api/plainAssistant'

/** Something that was said, as the page shows it. */
export interface Shown {
  key: string
  isOwn: boolean
  content: string
  createTime: string
  chart?: ChartData
  waiting?: boolean
  /** There is no answer, and this is why. */
  failed?: boolean
  /** Of a stored one. */
  id?: string
}

interface Rich {
  answerResult?: string
  chartType?: string
  chartData?: string | Pick<ChartData, 'categories' | 'series'>
}

const kinds: Record<string, ChartData['kind']> = {
  bar: 'bar',
  line: 'line',
  area: 'line',
  pie: 'pie',
  ring: 'ring',
}

function chartOf({ chartType, chartData }: Rich): ChartData | undefined {
  const data =
    typeof chartData === 'string' ? readJson<Exclude<typeof chartData, string>>(chartData) : chartData
  if (!chartType || !Array.isArray(data?.series)) return undefined
  return { kind: kinds[chartType] ?? 'column', categories: data.categories, series: data.series }
}

/** An answer is a text, or a record that holds one beside a chart. */
export function answerIn(content: string): Pick<Shown, 'content' | 'chart'> {
  const rich = content.trimStart().startsWith('{') ? readJson<Rich>(content) : undefined
  return rich?.answerResult === undefined ? { content } : { content: rich.answerResult, chart: chartOf(rich) }
}

/** The order of whole numbers of any length, written as texts. */
const byId = (one: string, other: string) =>
  one.length - other.length || (one < other ? -1 : one > other ? 1 : 0)

/** Puts a page of history before what is shown. New messages have moved the pages, so some may come again. */
export function withOlder(rows: readonly Shown[], page: readonly PlainMessage[]): Shown[] {
  const oldest = rows.find(({ id }) => id)?.id
  const older = page
    .filter(({ type, content }) => content && (type === 'user' || type === 'assistant'))
    .map(({ id, type, content, createTime }): Shown => {
      const isOwn = type === 'user'
      const said = isOwn ? { content: content ?? '' } : answerIn(content ?? '')
      return { key: `stored ${id}`, id: String(id), isOwn, createTime: String(createTime ?? ''), ...said }
    })
    .filter(({ id = '' }) => !oldest || byId(id, oldest) < 0)
    .sort((one, other) => byId(one.id ?? '', other.id ?? ''))
  return [...older, ...rows]
}
