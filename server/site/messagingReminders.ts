/*
 * Adds the assistant's messages to the conversations that already exist, so those, and the tasks
 * it refers to, must have been begun before. Each person gets a weekly report, then a reminder of
 * one approval and one task if there are any. approvalSamples.ts is imported only for what it does
 * when it loads.
 */
import { approvals, awaited, titleOf } from './approvals.ts'
import './approvalSamples.ts'
import { botId, conversations, say } from './messagingDialogs.ts'
import { ownersOf, tasks } from './messagingPlans.ts'
import { personOf } from './people.ts'
import { plain } from '../plain.ts'
import { ago } from './time.ts'

const item = (title: string, value: string) =>
  `<div class="report-item"><span class="item-title">${title}</span><span class="item-value">${value}</span></div>`

const weekly = `<div class="weekly-report"><div class="header"><h2>工作周报</h2><div class="sub-title">云栖湾三期项目部</div></div>
<div class="report-content"><div class="report-column">${item('完成任务', '7 项')}${item('进行中', '4 项')}</div><div class="report-column">${item('巡检问题', '3 个')}${item('到岗', '96 人')}</div></div></div>`

/** What the assistant has told people in the last days, in the conversation that is theirs. */
export function beginReminders() {
  for (const chat of conversations.values()) {
    // The first seat that isn't the bot's is taken as the person whose conversation it is.
    const userId = [...chat.seats.keys()].find((id) => id !== botId)
    const person = personOf(userId)
    if (!chat.bot || !userId || !person) continue
    const readers = new Set([userId])
    const tell = (systemGroupName: string, msg: Record<string, unknown>, at: number) =>
      say(chat, botId, { systemGroup: 1, systemGroupName, msg, at, readers })

    // The messages go from the oldest to the newest: 27, 20 and 4 hours ago.
    tell('weekly', { text: weekly }, ago({ days: 1, hours: 3 }))
    // includes compares objects by identity, so awaited must give the very object that personOf
    // returns.
    const approval = approvals.find((one) => awaited(one).includes(person))
    if (approval) {
      const text = `<p>${plain(approval.applicant.name)}的${plain(titleOf(approval))}等待您审批。</p>`
      const { id: mainId, recordId, status: examineStatus } = approval
      tell('ApprovalReminder', { text, mainId, recordId, examineStatus }, ago({ hours: 20 }))
    }
    // The first unfinished task that the person owns, which may be a sub-task; helping with one
    // isn't enough.
    const task = [...tasks.values()].find((one) => ownersOf(one).includes(userId) && !one.completeTime)
    if (task) {
      const link = `<span class="mention task" data-id="${task.id}">#${plain(task.name)}</span>`
      tell('TaskReminder', { text: `<p>您负责的任务${link}明天到期。</p>` }, ago({ hours: 4 }))
    }
  }
}
