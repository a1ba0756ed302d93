import { createPinia, setActivePinia } from 'pinia'
import { createApp, watchEffect } from 'vue'
import { useBoard } from '@/pages/plan/task/board'
import { pageKey } from '@/platform/pages'
import { inPage } from '@/platform/pages/testPage'
import { savePlan } from '@/store/modules/plan/plans/cache'
import { receive } from '@/store/modules/plan/socket/frames'
import { plans, state, tasks } from '@/store/modules/plan/state'
import { saveTask } from '@/store/modules/plan/tasks/cache'

const planId = 1
const columns = 8
const two = (number: number) => String(number).padStart(2, '0')
const dayOf = (id: number) => `2026-${two(1 + (Math.floor(id / 28) % 12))}-${two(1 + (id % 28))}`
const jobs = [
  '沟槽开挖',
  '垫层浇筑',
  '底板钢筋',
  '侧墙模板',
  '顶板混凝土',
  '防水卷材',
  '回填压实',
  '管线支架',
]

/** Every third is the person's own, every fifth is done, and some are sub-tasks. */
const task = (id: number, change: object = {}) => ({
  id,
  planId,
  parentId: id % 10 === 9 ? id - 1 : 0,
  columnId: 1 + (id % columns),
  name: `${id % 17}区第${Math.floor(id / 64)}段${jobs[id % jobs.length]}`,
  desc: `<p>按交底要求施工，完成后拍照上传。编号 K${id}</p>`,
  flowItemName: id % 5 ? 'progress|进行中' : 'end|已完成',
  completeTime: id % 5 ? null : `${dayOf(id)} 18:00:00`,
  endTime: `${dayOf(id)} 18:00:00`,
  priorityLevel: 1 + (id % 4),
  taskUser: [{ userId: id % 3 ? 8 : 7, owner: 1 }],
  ...change,
})

setActivePinia(createPinia())
state.userId = 7
state.planId = planId
savePlan({ id: planId, name: '总进度计划', taskNum: 10_000, planType: 'P' })

let board: ReturnType<typeof useBoard>
let shown = 0

Object.assign(globalThis, {
  /** Opens the board with so many tasks. */
  openBoard(number: number) {
    saveTask(Array.from({ length: number }, (_, at) => task(at + 1)))
    const app = createApp({}).provide(pageKey, inPage().page)
    board = app.runWithContext(() => useBoard(planId))
    watchEffect(() => (shown = board.lines.length), { flush: 'sync' })
    return plans.list.value.length + tasks.list.value.length + shown
  },
  /** Types a word letter by letter, again and again, and gives the milliseconds of a letter. */
  type(times: number) {
    const word = '第12段防水'
    let least = Infinity
    const start = performance.now()
    for (let at = 0; at < times; at++)
      for (let end = 1; end <= word.length; end++) {
        board.words = word.slice(0, end)
        least = Math.min(least, shown)
      }
    const time = (performance.now() - start) / times / word.length
    board.words = ''
    if (least > 100 || shown < 1000) throw new Error('The rows do not follow the search')
    return time
  },
  /** Receives a colleague's changes one by one, and gives the milliseconds of one. */
  receiveChanges(number: number) {
    const start = performance.now()
    for (let at = 0; at < number; at++) {
      const id = 101 + at * 20
      const data = task(id, { endTime: `${dayOf(at * 3)} 12:00:00`, name: `改过的任务${at}` })
      receive(JSON.stringify({ type: 'planTask', action: 'update', data }), () => {})
    }
    const time = (performance.now() - start) / number
    const changed = board.lines.filter((line) => 'task' in line && line.task.name?.startsWith('改过的任务'))
    if (changed.length < number) throw new Error('The rows do not follow the changes')
    return time
  },
})
