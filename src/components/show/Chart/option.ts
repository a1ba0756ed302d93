import type { BarSeriesOption, LineSeriesOption, PieSeriesOption } from 'echarts/charts'
import type {
  GridComponentOption,
  LegendComponentOption,
  TitleComponentOption,
  TooltipComponentOption,
} from 'echarts/components'
import type { ComposeOption } from 'echarts/core'

type Option = ComposeOption<
  | BarSeriesOption
  | LineSeriesOption
  | PieSeriesOption
  | GridComponentOption
  | LegendComponentOption
  | TitleComponentOption
  | TooltipComponentOption
>

/** Servers send some numbers as text. */
type Value = number | string | null | undefined

export interface ChartSeries {
  name?: string
  color?: string
  /** A value for each category, or records where a point has a name or a colour of its own. */
  data: readonly (Value | { name?: Value; value: Value; color?: string })[]
}

/** A point, as `tip` and `label` of a chart get it. */
export interface ChartPoint {
  series: string
  name: string
  value: number
  /** Its place among the categories. */
  index: number
  /** Its part of a pie, in per cent. */
  percent?: number
}

export interface ChartData {
  /** Columns stand, bars lie. */
  kind: 'line' | 'column' | 'bar' | 'pie' | 'ring'
  categories?: readonly Value[]
  series: readonly ChartSeries[]
  title?: string
  /** What is counted: "个". It stands at the axis and after each value that is shown. */
  unit?: string
  /** The names at the ends of the axes; the value axis has the unit otherwise. */
  xName?: string
  yName?: string
  /** Writes the value at each point of a line or above each column; bars and rings have theirs anyway. */
  values?: boolean
  /** Draws curved lines. */
  smooth?: boolean
  /** The value axis needn't begin at 0: temperatures show how they change. */
  fit?: boolean
  /** Where the value axis ends. By itself it fits the values, and counts reach to 5 at least. */
  max?: number
  /** The words for a point under the finger. */
  tip?: (point: ChartPoint) => string
  /** The words for a slice: its name, and on a second line what it counts. */
  label?: (point: ChartPoint) => string
}

/** What the page gives the drawing, which reads no style sheet. */
export interface ChartStyle {
  width: number
  /** How much larger than usual its words are. */
  scale: number
  font: string
  text: string
  soft: string
  line: string
  surface: string
}

const palette = [
  '#5470c6',
  '#91cc75',
  '#fac858',
  '#ee6666',
  '#73c0de',
  '#3ba272',
  '#ea7ccc',
  '#fc8452',
  '#9a60b4',
]

/** The library's sign for a missing value is "-". */
const numberOf = (value: Value): number | '-' =>
  value === null || value === undefined || value === '' || Number.isNaN(Number(value)) ? '-' : Number(value)

const textOf = (name: Value) => String(name ?? '')

/** The data of a series, each point as a record. */
const pointsOf = ({ data }: ChartSeries, categories: readonly Value[] = []) =>
  data.map((point, index) => {
    const { name, value, color } =
      typeof point === 'object' && point ? point : { value: point, name: undefined, color: undefined }
    return {
      name: textOf(name ?? categories[index]),
      value: numberOf(value),
      ...(color && { itemStyle: { color } }),
    }
  })

const short = (name: string) => (name.length > 7 ? `${name.slice(0, 7)}...` : name)

/** How the names of the categories find room: turned, cut, or in several lines. Where all fails, some are left out. */
function nameLabels(kind: ChartData['kind'], names: readonly Value[], { width, scale }: ChartStyle) {
  const long = names.some((name) => typeof name === 'string' && name.length > 6)
  if (kind === 'line') return { hideOverlap: true, rotate: long ? 45 : 0 }
  if (kind === 'bar') return { interval: 0, formatter: short }
  const room = (width - 50) / names.length
  if (room < 32 * scale) return { hideOverlap: true, formatter: short }
  return {
    interval: 0,
    formatter: short,
    width: room - 4,
    overflow: 'break' as const,
    lineHeight: 15 * scale,
  }
}

/** About how wide a text is drawn: a Chinese letter takes the room of two others. */
const widthOf = (text: string) =>
  [...text].reduce((width, letter) => width + (letter < '\u0100' ? 7.5 : 13), 0)

/** The words for a slice in one line. Where room is scarce the name is cut, never the number. */
export function sliceLine(words: string, room: number): string {
  const [name = '', ...rest] = words.split('\n')
  const count = ` ${rest.join(' ')}`
  const free = room - widthOf(count)
  if (widthOf(name) <= free) return name + count
  let short = name
  while (short.length > 1 && widthOf(short) > free - 13) short = short.slice(0, -1)
  return `${short}…${count}`
}

/** What the library tells of a point. */
interface Told {
  seriesName?: string
  name?: string
  value?: unknown
  dataIndex?: number
  percent?: number
  color?: unknown
}

const pointOf = ({ seriesName, name, value, dataIndex, percent }: Told): ChartPoint => ({
  // The library names a nameless series by itself.
  series: seriesName?.startsWith('series\0') ? '' : (seriesName ?? ''),
  name: name ?? '',
  value: Number(value),
  index: dataIndex ?? 0,
  percent,
})

/** What stands under the finger. Names are texts of others: they never become HTML. */
export function tipOf(told: Told | readonly Told[], { kind, unit = '', tip }: ChartData): HTMLElement {
  const box = document.createElement('div')
  const write = (text: string, color?: unknown) => {
    const line = box.appendChild(document.createElement('div'))
    if (typeof color === 'string') {
      const dot = line.appendChild(document.createElement('span'))
      dot.style.cssText = 'display:inline-block;width:10px;height:10px;margin-right:6px;border-radius:50%'
      dot.style.background = color
    }
    line.append(text)
  }
  const points = [told].flat() as Told[]
  const round = kind === 'pie' || kind === 'ring'
  if (!round && points[0]?.name) write(points[0].name)
  for (const one of points.filter(({ value }) => typeof value === 'number')) {
    const point = pointOf(one)
    const name = round ? point.name : point.series
    write(tip?.(point) ?? `${name && `${name}: `}${point.value}${unit}`, one.color)
  }
  return box
}

/** The library's own description of a chart. */
export function optionOf(chart: ChartData, style: ChartStyle): Option {
  const { kind, series, title, unit = '', label } = chart
  const { scale } = style
  const round = kind === 'pie' || kind === 'ring'
  const names = series.flatMap(({ name }) => name || [])
  const legend = !round && names.length > 1
  const top = ((title ? 34 : 4) + (legend ? 30 : 0)) * scale

  const common: Option = {
    animation: false,
    color: palette,
    textStyle: { fontFamily: style.font, color: style.text },
    title: {
      show: !!title,
      text: title,
      left: 'center',
      top: 4,
      textStyle: { fontSize: 16 * scale, color: style.text },
    },
    legend: {
      show: legend,
      type: 'scroll',
      top: (title ? 34 : 4) * scale,
      // Four names fit beside each other; where more have to scroll, a thumb hits the arrows.
      itemWidth: 14,
      itemGap: 8,
      pageIconSize: 24,
      textStyle: { fontSize: 13 * scale, color: style.text },
      pageTextStyle: { color: style.soft, fontSize: 12 * scale },
    },
    tooltip: {
      trigger: round ? 'item' : 'axis',
      confine: true,
      axisPointer: { type: kind === 'line' ? 'line' : 'shadow' },
      textStyle: { fontSize: 14 * scale, color: style.text },
      backgroundColor: style.surface,
      borderColor: style.line,
      transitionDuration: 0.1,
      formatter: (told) => tipOf(told as Told | Told[], chart),
    },
  }

  if (round) {
    const slices = series.flatMap((one) => pointsOf(one, chart.categories))
    const told = (name: string) => {
      const index = slices.findIndex((slice) => slice.name === name)
      const point = pointOf({ name, value: slices[index]?.value, dataIndex: index })
      return sliceLine(
        label?.(point) ?? `${name}\n${slices[index]?.value}${unit}`,
        (style.width * 0.48 - 22) / scale,
      )
    }
    return {
      ...common,
      // Beside the ring each slice has a line, however small it is. At the slices the words would touch.
      legend: {
        show: slices.length > 0,
        type: 'scroll',
        orient: 'vertical',
        left: '52%',
        top: 'middle',
        height: title ? '70%' : '90%',
        itemWidth: 12,
        itemHeight: 12,
        textStyle: { fontSize: 13 * scale, color: style.text },
        pageTextStyle: { color: style.soft },
        formatter: told,
      },
      series: series.map((one) => ({
        type: 'pie',
        name: one.name,
        top,
        center: ['25%', '50%'],
        radius: [kind === 'ring' ? '32%' : 0, '50%'],
        itemStyle: { borderColor: style.surface, borderWidth: 2 },
        label: { show: false },
        data: pointsOf(one, chart.categories),
      })),
    }
  }

  const points = series.map((one) => pointsOf(one, chart.categories))
  const categories = chart.categories ?? points[0]?.map(({ name }) => name) ?? []
  const values = points.flat().flatMap(({ value }) => (value === '-' ? [] : value))
  const counts = values.every((value) => Number.isInteger(value) && value >= 0)
  const few = counts && values.every((value) => value <= 5)
  const lying = kind === 'bar'
  const xName = chart.xName ?? ''
  const yName = chart.yName ?? (lying ? '' : unit)
  const axisText = { fontSize: 12 * scale, color: style.soft }

  const nameAxis = {
    type: 'category' as const,
    name: lying ? yName : xName,
    nameTextStyle: { fontSize: 12 * scale },
    nameLocation: lying ? ('start' as const) : undefined,
    data: categories.map(textOf),
    // The first of a list stands on top, as people read.
    inverse: lying,
    // A value at the first point would lie on the axis' numbers.
    boundaryGap: kind !== 'line' || !!chart.values,
    axisTick: { show: false },
    axisLine: { lineStyle: { color: style.line } },
    axisLabel: { ...axisText, ...nameLabels(kind, categories, style) },
  }
  const valueAxis = {
    type: 'value' as const,
    name: lying ? xName : yName,
    nameTextStyle: { color: style.soft, fontSize: 12 * scale },
    minInterval: counts ? 1 : undefined,
    scale: chart.fit,
    max: chart.max ?? (few && !lying ? 5 : undefined),
    splitNumber: 4,
    axisLabel: { ...axisText, hideOverlap: true },
    splitLine: { lineStyle: { type: 'dashed' as const, color: style.line } },
  }
  return {
    ...common,
    grid: { top: top + (yName ? 34 : 14) * scale, left: 8, right: lying ? 40 : 18, bottom: 10 },
    xAxis: lying ? valueAxis : nameAxis,
    yAxis: lying ? nameAxis : valueAxis,
    series: series.map(({ name, color }, index) => ({
      name,
      data: points[index],
      ...(color && { itemStyle: { color } }),
      label: {
        show: lying || chart.values,
        position: lying ? 'right' : 'top',
        color: style.text,
        fontSize: 12 * scale,
        // The line passes behind it.
        textBorderColor: style.surface,
        textBorderWidth: kind === 'line' ? 3 : 0,
      },
      labelLayout: { hideOverlap: true },
      ...(kind === 'line'
        ? {
            type: 'line',
            smooth: chart.smooth,
            symbol: 'circle',
            symbolSize: 6,
            showSymbol: categories.length < 15,
          }
        : { type: 'bar', barMaxWidth: 28, barGap: '10%' }),
    })),
  }
}
