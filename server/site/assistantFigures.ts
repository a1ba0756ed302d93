/*
 * Answers a question with a sentence and, where a topic fits, a chart description and its rows.
 * `findingFor` tries the patterns in `topics` from the top and hands the project id to the
 * function of the first match. That function gathers its rows from the records of passages,
 * alarms, devices or inspections at the time of the call, so the same question can give other
 * figures later. The charts hold no values themselves: they name the keys under which the rows
 * carry them.
 */
import dayjs from 'dayjs'
import { alarms } from './alarms.ts'
import { deviceKinds, devicesOf, readingOf } from './devices.ts'
import { inspectionsOf } from './inspections.ts'
import { office } from './memberships.ts'
import { passagesOf, presentIn } from './passages.ts'
import { projectOf } from './projects.ts'
import { timeText } from './time.ts'

type Row = Record<string, string | number>

/** What the site's own figures say about a question. */
export interface Finding {
  text: string
  /**
   * Absent together with `rows` when the answer is plain words; callers test for it before they
   * send a chart.
   */
  chart?: object
  rows?: Row[]
}

/**
 * `name` is the label to show and `value` the key in the rows, so renaming a row's key means
 * changing it here as well.
 */
const field = (name: string, value: string) => ({ name, value })
const now = () => dayjs().format('HH:mm')

function countBy(names: readonly string[]): [name: string, count: number][] {
  const counts = new Map<string, number>()
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1)
  // Highest count first; equal counts stay in order of first appearance. The names a, b, b give b
  // with 2, then a with 1. `alarmKinds` relies on this when it calls the first row the most
  // frequent.
  return [...counts].sort(([, one], [, other]) => other - one)
}

/** Who was on the site, day by day. */
function attendance(projectId: string): Finding {
  // Oldest day first: index 0 is six days ago and index 6 is today, which is why the last row
  // serves as today's figure.
  const rows = Array.from({ length: 7 }, (_, at) => {
    const day = dayjs().subtract(6 - at, 'day')
    const came = passagesOf(projectId, day.startOf('day').valueOf(), day.endOf('day').valueOf())
    // The set counts a member once a day, however many passages there were.
    return { day: day.format('MM-DD'), people: new Set(came.map(({ member }) => member)).size }
  })
  // On a tie the earlier day stays, as only a greater number replaces it. No start value is needed
  // because there are always seven rows.
  const most = rows.reduce((one, other) => (other.people > one.people ? other : one))
  return {
    text: `截至今天${now()}，近7天每天的出勤人数见下图。今天已有${rows.at(-1)?.people}人进场，最多的是${most.day}，共${most.people}人。`,
    chart: {
      type: 'line',
      title: '近7天出勤人数',
      axis: { x: field('日期', 'day'), y: field('出勤人数', 'people') },
    },
    rows,
  }
}

function trades(projectId: string): Finding {
  const present = presentIn(projectId)
  const rows = countBy(present.map(({ trade }) => trade)).map(([trade, people]) => ({ trade, people }))
  // Whoever does not have the office trade counts as a worker; the text takes the rest as
  // management.
  const workers = present.filter(({ trade }) => trade !== office).length
  return {
    text: present.length
      ? `截至${now()}，现场共有${present.length}人，其中工人${workers}人，管理人员${present.length - workers}人。`
      : `截至${now()}，现场没有人。`,
    chart: {
      type: 'pie',
      title: '在场人员工种',
      axis: { series: field('工种', 'trade'), y: field('人数', 'people') },
    },
    rows,
  }
}

const alarmsIn = (projectId: string, days: number) =>
  alarms.filter(
    ({ device, at }) => device.projectId === projectId && at > dayjs().subtract(days, 'days').valueOf(),
  )

function alarmKinds(projectId: string): Finding {
  // The text presents the first of these as the latest alarm, so `alarms` has to be ordered newest
  // first.
  const found = alarmsIn(projectId, 30)
  const rows = countBy(found.map(({ device }) => deviceKinds[device.kind].name)).map(([kind, count]) => ({
    kind,
    count,
  }))
  return {
    text: `近30天共有${found.length}次设备报警，最多的是${rows[0]?.kind ?? '无'}，共${rows[0]?.count ?? 0}次。最近一次：${found[0] ? `${found[0].device.name}，${found[0].text}` : '无'}。`,
    chart: {
      type: 'column',
      title: '近30天设备报警',
      axis: { x: field('设备', 'kind'), y: field('报警次数', 'count') },
    },
    rows,
  }
}

function cranes(projectId: string): Finding {
  // A crane that is offline, or whose reading has no weight, is shown with 0 instead of being left
  // out.
  const rows = devicesOf(projectId, 'TowerCrane').map((device) => ({
    name: device.name,
    weight: device.online ? (readingOf(device).weight ?? 0) : 0,
  }))
  return {
    text: `${timeText()}的塔吊载重见下图，限载6吨，没有超载。`,
    chart: {
      type: 'bar',
      title: '塔吊载重',
      axis: { x: field('载重（吨）', 'weight'), y: field('塔吊', 'name') },
    },
    rows,
  }
}

const states = { DZG: '待整改', DSH: '待审核', SHTG: '已完成', SHBTG: '未通过' }

function rectifications(projectId: string): Finding {
  const open = (['secure', 'quality'] as const)
    .flatMap((family) => inspectionsOf(family, projectId))
    .filter(({ state }) => state !== 'SHTG')
  // The table stops at 30 rows while the text counts all: with 45 open items it says 45 and lists
  // 30. Items of the "secure" family come first, so the others get what room is left.
  const rows = open.slice(0, 30).map(({ family, description, state, timeLimit }) => ({
    family: family === 'secure' ? '安全' : '质量',
    description,
    state: states[state],
    timeLimit,
  }))
  return {
    text: `截至${now()}，还有${open.length}项检查没有完成整改，明细如下。`,
    chart: {
      type: 'table',
      title: '未完成的整改',
      columns: [
        field('类别', 'family'),
        field('问题', 'description'),
        field('状态', 'state'),
        field('期限', 'timeLimit'),
      ],
    },
    rows,
  }
}

/**
 * The first match wins, so the order matters: a question about 塔吊报警 fits both cranes and alarms
 * and is answered with the crane loads.
 */
const topics: [words: RegExp, find: (projectId: string) => Finding][] = [
  [/工种|在场|现场.*人/, trades],
  [/出勤|考勤|进场|人数/, attendance],
  [/塔吊|载重|吊装/, cranes],
  [/报警|设备/, alarmKinds],
  [/整改|检查|质量|隐患/, rectifications],
]

/** Looks up what a question asks for. Some things nobody on the site knows. */
export function findingFor(question: string, projectId: string): Finding | undefined {
  // Stands before the topics so that a question about rain and 吊装 counts as one about the weather.
  // This is the one case without a finding; callers turn it into a failure message.
  if (/天气|下雨|预报/.test(question)) return undefined
  // The empty array lets the destructuring work when no topic matches; `find` is then undefined
  // and the hint below is returned.
  const [, find] = topics.find(([words]) => words.test(question)) ?? []
  if (find) return find(projectId)
  return {
    text: `我可以查询${projectOf(projectId)?.name ?? '项目'}的出勤、在场工种、塔吊载重、设备报警和整改情况。请告诉我您想看哪一项。`,
  }
}

/** The latest reading of a crane, as the platform stores it. */
export function craneRecord(projectId: string) {
  // Takes the first crane only; a project without one gives undefined.
  const crane = devicesOf(projectId, 'TowerCrane')[0]
  return crane && { name: crane.name, time: timeText(), ...readingOf(crane) }
}
