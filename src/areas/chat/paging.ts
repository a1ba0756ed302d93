import { onScopeDispose, watch, type Ref } from 'vue'
import type { MessageView } from '@/components/chat/MessageList/index.vue'
import { onRefresh } from '@/platform/pages'
import { usePlanStore } from '@/store/modules/plan'
import type { Loading, Place } from './loading'
import { cutBehind, neededPage, theEnd } from './standing'

/** What a chat asks of the list that shows it. */
export interface ShownList {
  follows: boolean
  toEnd(): void
  toRow(key: number): boolean
  boxOf(key: number): DOMRect | undefined
}

/** Loads what a reader comes to, and what was missed while the line was dead. The answer hears what is in sight. */
export function usePaging(
  { dialogId, msgId }: Place,
  { messages, standing, stand, isGone, loading, failure, load, loaded, open }: Loading,
  list: Ref<ShownList | undefined>,
) {
  const plan = usePlanStore()
  const lastId = () => plan.messagesOf(dialogId).at(-1)?.id ?? 0
  let sight = { first: 0, last: 0 }
  let isLeft = false
  let pause: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => (isLeft = true))

  async function readOn() {
    if (isLeft || isGone.value || pause || loading.value) return
    const page = neededPage(standing.value, sight, messages.value.length)
    if (!page) return
    await load(page).catch(() => {
      // A poor connection is not asked again with every movement.
      pause = setTimeout(() => {
        pause = undefined
        void readOn()
      }, 3000)
    })
  }

  /** Behind this message, some may have come without a word. */
  async function miss(last: number) {
    const cut = () => (standing.value = cutBehind(standing.value, last))
    cut()
    // What is under way may have been answered before.
    await loaded()
    cut()
    await (failure.value ? open() : readOn())
  }

  watch(
    () => plan.wsOpenNum,
    // A start without a network has loaded nothing before its first connection.
    (count) => (count > 1 || failure.value) && miss(lastId()),
  )
  // One's own messages get through while the socket is dead and doesn't know it yet.
  watch(lastId, (last, before) => {
    const { userId, prevId = 0 } = plan.messageById(last) ?? {}
    if (userId === plan.userId && prevId > before && !plan.messageById(prevId)) void miss(before)
  })
  // A vote or a chain whose answer got lost may stand there.
  onRefresh(() => open())

  return function see({ first, last }: MessageView) {
    sight = { first, last }
    // What is answered stands above its answers, and what is under way behind all that the server has.
    const rows = messages.value.slice(first, last + 1).filter(({ id }) => id !== msgId)
    const ids = rows.map(({ id }) => (plan.messageById(id) ? id : theEnd))
    if (list.value?.follows) stand(theEnd)
    else if (ids.length) stand(Math.min(...ids), Math.max(...ids))
    void readOn()
  }
}
