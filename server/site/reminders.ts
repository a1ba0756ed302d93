import { botId, conversations, found } from './messagingDialogs.ts'
import { speak } from './messagingNews.ts'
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
  const chat = own ?? found({ type: 'user', name: '工地小助手', bot: 1, members: [userId, botId] })
  speak(chat, botId, { systemGroup: 1, systemGroupName, msg })
}
