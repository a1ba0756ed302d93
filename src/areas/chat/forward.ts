import { reactive } from 'vue'
import type { Who } from '@/components/person/UserSelect/choice'
import { chooseUsers } from '@/components/person/UserSelect/open'
import { CalledOff } from '@/platform/network'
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

/** What goes along with a forwarded message. */
export interface Companion {
  words: string
  /** Nobody learns who said it first. */
  isNameless: boolean
  /** It is on its way. */
  busy: boolean
}

/** Asks for whom a message is, and sends it to them. The choice stays until that worked, or was left to go on. */
export function forward(chat: Chat, message: DialogMessage) {
  const companion = reactive<Companion>({ words: '', isNameless: false, busy: false })
  return chooseUsers(
    { title: '转发', multipleMax: 50, showSelectAll: false, showDialog: true },
    [],
    async (chosen) => {
      if (!chosen.length) throw '请选择转发对话或成员'
      const sent = await openOverlay<boolean>(ForwardSheet, { chat, message, chosen, companion }).result
      if (!sent && !companion.busy) throw new CalledOff()
    },
  )
}
