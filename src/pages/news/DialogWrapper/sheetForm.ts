import { nextTick } from 'vue'
import { useTyped } from '@/composables/draft'
import { modal } from '@/platform/feedback'

/** What is written in a sheet of a chat. It outlives a wrong tap, until it was sent or is thrown away. */
export function useSheetForm<T extends object>(start: T, part: string) {
  const before = JSON.stringify(start)
  const form = useTyped(start, { part, stays: true })
  const isWritten = () => JSON.stringify(form) !== before

  async function empty() {
    Object.assign(form, JSON.parse(before))
    // The sheet is there until the phone has forgotten it.
    await nextTick()
  }

  /** Answers whether the person wants to leave; what they wrote is gone then. */
  async function giveUp() {
    const question = {
      content: '填写的内容还没有发送，确定不要了吗？',
      cancelText: '继续填写',
      confirmText: '不要了',
    }
    if (isWritten() && !(await modal(question)).confirmed) return false
    await empty()
    return true
  }
  return { form, isWritten, empty, giveUp }
}
