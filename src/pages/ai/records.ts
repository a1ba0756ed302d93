import { dateOf, formatDate } from '@/functions/times'
import { byId } from '@/areas/assistant/questions'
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
  /** Asked in an earlier visit, and perhaps never stored. */
  left?: boolean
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

const shownOf = ({ id, type, content, createTime }: PlainMessage): Shown => {
  const isOwn = type === 'user'
  const said = isOwn ? { content: content ?? '' } : answerIn(content ?? '')
  const time = createTime ? formatDate('Y-m-d H:i:s', dateOf(createTime)) : ''
  return { key: `stored ${id}`, id: String(id), isOwn, createTime: time, ...said }
}

/** Stands below a question that got no answer, and lets people ask again. */
export const noAnswer = ({ key, createTime, left }: Shown): Shown => ({
  key: `${key} unanswered`,
  left,
  isOwn: false,
  content: '没有收到答复',
  createTime,
  failed: true,
})

/** What was said before `next`. No question stands alone there. */
export const answered = (rows: readonly Shown[], next?: Shown): Shown[] =>
  rows.flatMap((row, at) =>
    row.isOwn && (rows[at + 1] ?? next)?.isOwn !== false ? [row, noAnswer(row)] : [row],
  )

/** Those of a page that are older than all that is shown. What was said meanwhile has moved the pages. */
export function olderIn(page: readonly PlainMessage[], rows: readonly Shown[]): Shown[] {
  const first = rows.find(({ left }) => !left)
  const all = page
    .filter(({ type, content }) => content && (type === 'user' || type === 'assistant'))
    .map(shownOf)
    .sort((one, other) => byId(one.id ?? '', other.id ?? ''))
  // What was said in this visit has no ids here; it begins with a question.
  const isFirst = ({ id = '', isOwn, content }: Shown) =>
    first?.id ? byId(id, first.id) >= 0 : isOwn && content === first?.content
  const places = all.map(isFirst)
  const at = first?.id ? places.indexOf(true) : places.lastIndexOf(true)
  return at < 0 ? all : all.slice(0, at)
}
