import { usePlanStore, type DialogMessage } from '@/store/modules/plan'
import { listOf } from '@/store/modules/plan/records'

/**
 * Brings all lines of a word chain to the phone, which may hold no more than the message that somebody joins. Each who
 * joins repeats the lines before theirs, so the chain's latest messages have them all.
 */
export async function loadChain({ id, dialogId, type, mtype = type, msg }: DialogMessage<'word-chain'>) {
  let prevId: number | undefined
  do {
    const ask = { dialogId, msgType: mtype, prevId, spinner: 600 }
    const list = listOf((await usePlanStore().getDialogMsgs(ask)).data?.list)
    if (list.some((other) => other.type === 'word-chain' && other.msg.uuid === msg.uuid)) return
    prevId = list[0]?.prevId
  } while (prevId && prevId >= id)
}
