import type { AlarmReviewEntry } from '@/utils/api/alarms'
import { alarms, onAlarm, type Alarm } from './alarms.ts'
import type { Device, DeviceKind } from './devices.ts'
import { membersOf } from './memberships.ts'
import { personOf, type Person } from './people.ts'
import { photoOf } from './photos.ts'
import { push } from './pushes.ts'
import { ago, timeText } from './time.ts'

export const alarmCategories = {
  person: '人员安全',
  ai: 'AI识别',
  manage: '管理行为',
  environment: '环境监测',
  vehicle: '车辆',
  system: '设备报警',
  manual: '人工录入',
}
export type CategoryKey = keyof typeof alarmCategories

const categories: Partial<Record<DeviceKind, CategoryKey[]>> = {
  AIImage: ['ai', 'person'],
  SmartHelmet: ['person'],
  DustNoise: ['environment'],
  Smog: ['environment', 'system'],
}

const levels = ['CRITICAL', 'HIGH', 'MEDIUM', 'LOW'] as const
export const reviewMethods = { AI: 'AI审核', PER: '人工审核', AP: 'AI加人工审核' }
type Method = keyof typeof reviewMethods

interface Handling {
  by: string
  at: number
  result: string
  photos: string[]
}

/** What the site wants done: about an alarm, or because somebody asked for it. */
export interface Todo {
  id: string
  alarm?: Alarm
  projectId: string
  title: string
  content: string
  categories: CategoryKey[]
  level: (typeof levels)[number]
  at: number
  status: 'PENDING' | 'PROCESSED' | 'PASS' | 'REJECT' | 'CLOSE'
  method: Method
  /** What a handling must bring. */
  wants: string
  files?: string
  handling?: Handling
  reviews: AlarmReviewEntry[]
}

export const categoriesOf = ({ kind }: Device) => categories[kind] ?? ['system']
/**
 * The remainder picks the level: alarm 80001 leaves 1 and is HIGH.
 */
export const levelOf = ({ id }: Alarm) => levels[Number(id) % levels.length] ?? 'LOW'
/** Some types are codes, which say nothing to people. */
export const titleOf = ({ device, type }: Alarm) =>
  `${device.name}${/[a-z]{2}/.test(type) ? '运行参数' : type.replace(/报警$/, '')}报警`

/** Those who run a site hear of its alarms. */
const inCharge = (projectId: string): Person[] =>
  membersOf(projectId)
    .filter(({ identityType }) => identityType === '1')
    .flatMap(({ personId }) => personOf(personId) ?? [])
export const namesInCharge = (projectId: string) =>
  inCharge(projectId)
    .map(({ name }) => name)
    .join('、')

/** The newest first. */
export const todos: Todo[] = []
let lastId = 9000

/**
 * The key order of reviewMethods matters: to-do 9001 leaves 1 on division by 3 and gets PER.
 */
const methods = Object.keys(reviewMethods) as Method[]
function todoFor(alarm: Alarm): Todo {
  const id = ++lastId
  const todo: Todo = {
    id: String(id),
    alarm,
    projectId: alarm.device.projectId,
    title: titleOf(alarm),
    content: `${alarm.device.name}：${alarm.text}`,
    categories: categoriesOf(alarm.device),
    level: levelOf(alarm),
    at: alarm.at,
    status: 'PENDING',
    method: methods[id % methods.length] ?? 'PER',
    wants: ['照片,描述', '描述', '照片', ''][id % 4] ?? '',
    reviews: [],
  }
  todos.unshift(todo)
  return todo
}

// Only raiseAlarm calls listeners; the alarms that its module adds at load reach none, so nobody
// gets a push about them. The to-do is made first because the push links to its id.
onAlarm((alarm) => {
  const todo = todoFor(alarm)
  for (const person of inCharge(todo.projectId))
    push(person, {
      title: todo.title,
      text: todo.content,
      target: `/pages/PendingTasks/detail?id=${todo.id}`,
    })
})

const reviewer = ({ method }: Todo) => (method === 'AI' ? 'AI审核员' : '吴佩兰')

function review(todo: Todo, status: 'PASS' | 'REJECT', at = Date.now()) {
  todo.status = status
  todo.reviews.push({
    userName: reviewer(todo),
    statusC: reviewMethods[todo.method],
    approveRemark: status === 'REJECT' ? '看不出整改后的情况，请重新处理' : '',
    approveTime: timeText(at),
    status,
  })
}

/** Somebody has dealt with it. The review takes some seconds. */
export function handle(todo: Todo, handling: Handling) {
  todo.handling = handling
  todo.status = 'PROCESSED'
  // A to-do that has left PROCESSED by then is not touched, so handling it twice within six
  // seconds adds one review, not two. unref lets the process end while the timer waits.
  setTimeout(() => {
    if (todo.status === 'PROCESSED') review(todo, 'PASS')
  }, 6000).unref()
}

/* Every fifth alarm of the last weeks led to something. What is old is done. */
alarms
  .filter(({ at }, place) => place % 5 === 0 && at > ago({ days: 20 }))
  .reverse()
  .forEach((alarm, place) => {
    const todo = todoFor(alarm)
    const days = (Date.now() - alarm.at) / 86_400_000
    if (days < 1) return
    const at = alarm.at + 5_400_000
    const done = { by: '郑海波', at, result: '已现场处理，设备恢复正常', photos: [photoOf('box', place % 9)] }
    // Of those between one and three days old, each third is handled: place 3 goes on, 4 and 5
    // stay PENDING.
    if (days < 3 && place % 3) return
    todo.handling = done
    // Set directly and not through handle, so no timer starts: one of 3.5 days stays PROCESSED.
    if (days < 4) todo.status = 'PROCESSED'
    else if (days < 6) review(todo, 'REJECT', at + 600_000)
    else review(todo, 'PASS', at + 600_000)
    // Must follow the review, which sets the status too: one of 18 days keeps its PASS entry but
    // ends as CLOSE.
    if (days > 15) todo.status = 'CLOSE'
  })

todos.unshift({
  id: String(++lastId),
  projectId: '2001',
  title: '补齐东侧围墙的安全警示牌',
  content: '东侧围墙有三处警示牌脱落，请在周五前补齐并拍照。',
  categories: ['manual', 'manage'],
  level: 'MEDIUM',
  at: ago({ days: -2 }),
  status: 'PENDING',
  method: 'PER',
  wants: '照片,描述',
  files: JSON.stringify([
    photoOf('edge', 3),
    { fileUrl: '/sample/papers/warning-signs.pdf', fileName: '安全警示牌布置要求.pdf' },
  ]),
  reviews: [],
})
