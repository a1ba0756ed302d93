/*
 * Fills the plan, column and task stores with sample data whose dates count from today. Both
 * exported functions begin with beginPlan, which stores a plan and opens its chat, then add
 * columns and lastly tasks, as each step needs the ids made by the one before. beginPlans works
 * through the drafts and logs changes for each task, then gives one of them a chat and sub-tasks.
 * beginLargePlan works out its tasks from a running number and writes no log.
 */
import { nextId, say } from './messagingDialogs.ts'
import { photoOf } from './photos.ts'
import { noteChange } from './planLog.ts'
import { addTask, columns, planChat, plans, tasks, type Plan, taskChat, type Task } from './messagingPlans.ts'
import { usualRights } from './planRights.ts'
import { needed } from './planResources.ts'
import { ago, timeText } from './time.ts'

/* The plans and tasks that the site opens with. */

type Draft = [name: string, step: number, owner: number, helper: number, days: [start: number, end: number]]

/**
 * Step is an id from steps in messagingPlans.ts, and days count from today, so -3 is three days
 * ago. beginPlans looks up '五层模板支设' by name, and a change to it here alone would silently drop
 * that task's talk and sub-tasks.
 */
const drafts: [name: string, planType: 'L' | 'P', columns: [name: string, tasks: Draft[]][]][] = [
  [
    '主体结构施工计划',
    'L',
    [
      [
        '三号楼',
        [
          ['五层模板支设', 2, 1011, 1003, [-3, 2]],
          ['五层钢筋绑扎', 1, 1014, 1018, [1, 5]],
          ['四层混凝土养护', 3, 1009, 1013, [-6, 0]],
        ],
      ],
      [
        '四号楼',
        [
          ['外架搭设至六层', 2, 1035, 1009, [-4, -1]],
          ['三层砌体验收', 4, 1010, 1022, [-10, -4]],
        ],
      ],
    ],
  ],
  [
    '安全文明施工',
    'P',
    [
      [
        '整改',
        [
          ['西门喷淋更换喷头', 1, 1001, 1008, [0, 1]],
          ['二层洞口盖板固定', 2, 1014, 1012, [-1, 0]],
        ],
      ],
    ],
  ],
]

/**
 * The chat has to be begun through planChat, which also replaces the plan's dialogId of 0.
 */
function beginChat(plan: Plan) {
  const { name, ownerUserId, userIdList } = plan
  const msg = { notice: `创建了计划“${name}”` }
  const readers = new Set(userIdList)
  say(planChat(plan), ownerUserId, { type: 'notice', msg, at: ago({ days: 12 }), readers })
}

/**
 * ago counts into the past, hence the minus: day(2, '18:00:00') is 18:00 two days ahead, day(-3,
 * …) three days back.
 */
const day = (days: number, time: string) => `${timeText(ago({ days: -days })).slice(0, 10)} ${time}`

function beginPlan(projectId: string, members: readonly number[], name: string, planType: 'L' | 'P'): Plan {
  // The member list is copied, so that plans begun from the same array don't share one.
  const plan: Plan = {
    id: nextId(),
    projectId,
    name,
    desc: '',
    remark: '',
    planType,
    ownerUserId: 1001,
    userIdList: [...members],
    dialogId: 0,
    tops: new Map(),
    permissions: usualRights(),
    createTime: timeText(ago({ days: 12 })),
    changed: Date.now(),
  }
  // taskChat looks a plan up in this map and begins no chat for a task whose plan isn't there.
  plans.set(plan.id, plan)
  beginChat(plan)
  return plan
}

function addColumn(planId: number, name: string, sort: number) {
  const column = { id: nextId(), planId, name, sort, color: '' }
  columns.set(column.id, column)
  return column
}

/** What was said about a task, with a photo, which is attached to it. */
function talkAbout(task: Task) {
  const chat = taskChat(task)
  if (!chat) return
  const readers = new Set(chat.seats.keys())
  const [path, text] = [photoOf('scaffold'), '<p>东段支撑架搭好了，请过来看一下。</p>']
  const photo = { type: 'img', name: '支撑架', ext: 'svg', size: 18_400, width: 800, height: 600 }
  say(chat, 1003, { type: 'file', msg: { ...photo, path, thumb: path }, at: ago({ hours: 5 }), readers })
  say(chat, 1003, { msg: { text }, at: ago({ hours: 5 }), readers })
}

/** Begins the plans of a project, with everybody who works on it. */
export function beginPlans(projectId: string, members: readonly number[]) {
  for (const [name, planType, parts] of drafts) {
    const plan = beginPlan(projectId, members, name, planType)
    parts.forEach(([columnName, works], sort) => {
      const column = addColumn(plan.id, columnName, sort)
      for (const [taskName, stepId, owner, helper, [start, end]] of works) {
        const endTime = day(end, '18:00:00')
        // The priority goes round with the number of tasks already stored: after five it is 1 + 5
        // % 4 = 2. Only plans of type 'L' get income and resources; each of the three tasks in
        // '三号楼' has 12 000 + 3 × 3500 = 22 500.
        const task = addTask({
          planId: plan.id,
          columnId: column.id,
          name: taskName,
          content: `${columnName}${taskName}，按交底要求施工，完成后拍照上传。`,
          stepId,
          priorityLevel: 1 + (tasks.size % 4),
          startTime: day(start, '08:00:00'),
          endTime,
          completeTime: stepId === 4 ? endTime : null,
          createTime: timeText(ago({ days: 11 })),
          taskUser: [
            { userId: owner, owner: 1 },
            { userId: helper, owner: 0 },
          ],
          ...(planType === 'L' && {
            income: 12_000 + 3500 * works.length,
            quantityDescription: '一个标准层',
            resources: needed(taskName, day(start, '08:00:00').slice(0, 10), endTime.slice(0, 10)),
          }),
        })
        noteChange({ task, userId: 1001, detail: '创建任务', at: ago({ days: 11 }) })
        // A task in step 1 has only been created, so it has no change of status to log.
        if (stepId > 1) {
          const change = ['待处理', stepId === 4 ? '已完成' : '进行中']
          noteChange({
            task,
            userId: owner,
            detail: '修改任务状态',
            record: { change },
            at: ago({ days: 2 }),
          })
        }
      }
    })
  }
  const formwork = [...tasks.values()].find(({ name }) => name === '五层模板支设')
  if (formwork) talkAbout(formwork)
  // The first sub-task is completed and the other two are still in step 1, so taskOf shows the
  // parent at 33 percent.
  for (const [at, name] of ['弹线放样', '支撑架搭设', '梁板模板安装'].entries())
    if (formwork) {
      const { planId, columnId, startTime, endTime, taskUser } = formwork
      const times = { startTime, endTime, stepId: at ? 1 : 4, completeTime: at ? null : endTime }
      addTask({ planId, columnId, taskUser, ...times, name, parentId: formwork.id })
    }
}

const sections = ['一区', '二区', '三区', '四区', '五区', '六区', '七区', '八区']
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

/** Begins a plan with as many tasks as a large site has in years. */
export function beginLargePlan(projectId: string, members: readonly number[], count = 10_000) {
  const plan = beginPlan(projectId, members, '管廊总进度计划', 'P')
  const parts = sections.map((name, sort) => addColumn(plan.id, name, sort))
  for (let at = 0; at < count; at++) {
    const column = parts[at % parts.length]!
    // Fourteen tasks start on each day, the first ones 400 days ago; number 9999 starts on day 714
    // - 400 = 314.
    const start = Math.floor(at / 14) - 400
    // Tasks take three days, so whatever counts as over ended at least two days ago. Those that
    // began four days ago ended yesterday but are still in step 2, which makes them overdue.
    const isOver = start < -4
    const endTime = day(start + 3, '18:00:00')
    // Columns change with each task, jobs after 8 and sections after 64, so no name comes twice:
    // number 77 is '六区第2段垫层浇筑'. Without members, the owner is 1001.
    addTask({
      planId: plan.id,
      columnId: column.id,
      name: `${column.name}第${Math.floor(at / 64) + 1}段${jobs[Math.floor(at / 8) % jobs.length]}`,
      stepId: isOver ? 4 : start < 0 ? 2 : 1,
      priorityLevel: 1 + (at % 4),
      startTime: day(start, '08:00:00'),
      endTime,
      completeTime: isOver ? endTime : null,
      taskUser: [{ userId: members[at % members.length] ?? 1001, owner: 1 }],
    })
  }
}
