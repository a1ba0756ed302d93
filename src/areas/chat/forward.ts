import type { Who } from '@/components/person/UserSelect/choice'
import { chooseUsers } from '@/components/person/UserSelect/open'
import { openOverlay } from '@/platform/overlay'
import type { DialogMessage } from '@/store/modules/plan'
import type { Chat } from './chat'
import ForwardSheet from './ForwardSheet.vue'

/** People by their ids, group chats by theirs. */
export function targetsOf(chosen: readonly Who[]) {
  const dialogs = chosen.map(String).filter((id) => id.startsWith('d:'))
  return {
    dialogids: dialogs.map((id) => Number(id.slice(2))),
    userIds: chosen.filter((id) => !String(id).startsWith('d:')).map(Number),
  }
}

/** Asks for whom a message is, and sends it to them. The choice stays until that worked. */
export const forward = (chat: Chat, message: DialogMessage) =>
  chooseUsers(
    { title: '转发', multipleMax: 50, showSelectAll: false, showDialog: true },
    [],
    async (chosen) => {
      if (!chosen.length) throw '请选择转发对话或成员'
      const sent = await openOverlay<boolean>(ForwardSheet, { chat, message, chosen }).result
      if (!sent) throw undefined
    },
  )
