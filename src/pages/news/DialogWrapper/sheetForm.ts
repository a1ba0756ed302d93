import { nextTick, watch } from 'vue'
import { useTyped } from '@/composables/draft'
import { modal } from '@/platform/feedback'
import { usePlanStore } from '@/store/modules/plan'
import type { Stored } from '@/store/modules/plan/api/messages'
import { listOf } from '@/store/modules/plan/records'

/** An option of a vote, or a line of a word chain. Its id comes from the phone. */
interface Line {
  id: number
  text: string
}

interface Place {
  dialogId: number
  /** What the page calls the sheet. */
  part: string
  close: (sent?: boolean) => void
}

/** What went out, and may have arrived though there was no answer. */
interface Sent {
  lines: readonly Line[]
  /** All that stood in the sheet. Whoever changes it since has yet to send that. */
  words: string
}

/** What is written in a sheet of a chat. It outlives a wrong tap, until it was sent or is thrown away. */
export function useSheetForm<T extends object>(start: T, { dialogId, part, close }: Place) {
  const plan = usePlanStore()
  const begun = Object.assign(start, { sent: null as Sent | null })
  const before = JSON.stringify(begun)
  const form = useTyped(begun, { part, stays: true })
  const words = () => JSON.stringify({ ...form, sent: null })
  const isWritten = () => words() !== before

  async function empty() {
    Object.assign(form, JSON.parse(before))
    // The sheet is there until the phone has forgotten it.
    await nextTick()
  }

  function hasArrived() {
    const { sent } = form
    if (sent?.words !== words()) return false
    return plan.messagesOf(dialogId).some(({ type, msg }) => {
      const lines: readonly Line[] = type === 'vote' || type === 'word-chain' ? (msg.list ?? []) : []
      return sent.lines.every(({ id, text }) => lines.some((line) => line.id === id && line.text === text))
    })
  }
  if (hasArrived()) void empty()

  let isOver = false
  async function finish() {
    if (isOver) return
    isOver = true
    await empty()
    close(true)
  }
  watch(hasArrived, (there) => there && finish())

  async function post<C extends { list: readonly Line[] }>(
    call: (content: C) => Promise<{ data: Stored }>,
    content: NoInfer<C>,
  ) {
    form.sent = { lines: content.list, words: words() }
    try {
      const answer = await call(content)
      await plan.saveDialogMsg(listOf(answer.data))
    } catch (failure) {
      // Nobody needs to look for what already stands in the chat.
      if (!isOver && !hasArrived()) throw failure
    }
    await finish()
  }

  /** What was written is gone then. */
  async function giveUp() {
    const question = {
      content: '填写的内容还没有发送，确定不要了吗？',
      cancelText: '继续填写',
      confirmText: '不要了',
    }
    if (isWritten() && !(await modal(question)).confirmed) return
    await empty()
    close()
  }
  return { form, isWritten, post, giveUp }
}
