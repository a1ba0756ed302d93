import { botId, conversations, found, messageOf } from './messagingDialogs.ts'
import { speak, tellMembers } from './messagingNews.ts'
import type { Person } from './people.ts'

/** What the chat shows as a card of its own. */
type Kind = 'TaskReminder' | 'ApprovalReminder' | 'weekly'

/**
 * The assistant reminds somebody in its chat. The text is HTML, and that about a task names it in a `data-id`; about
 * an approval, `msg` holds its `mainId`, `recordId` and `examineStatus`, of a form also its `formId`.
 */
export function remind(
  person: Person,
  systemGroupName: Kind,
  msg: { text: string } & Record<string, unknown>,
) {
  const userId = Number(person.id)
  const own = [...conversations.values()].find(({ bot, seats }) => bot && seats.has(userId))
  const chat = own ?? found({ type: 'user', bot: 1, members: [userId, botId] })
  speak(chat, botId, { systemGroup: 1, systemGroupName, msg })
}

/** The reminders of an approval show how it stands now. What was refused or withdrawn once stays so. */
export function updateReminders(recordId: string, examineStatus: number) {
  for (const chat of conversations.values()) {
    if (!chat.bot) continue
    for (const said of chat.said) {
      const { msg } = said
      if (msg.recordId !== recordId || (msg.examineStatus !== 0 && msg.examineStatus !== 3)) continue
      msg.examineStatus = examineStatus
      tellMembers(chat, 'update', (member) => messageOf(chat, said, member))
    }
  }
}
