/* Short notices, questions and choices above all pages, from anywhere in the code. */
import { openOverlay } from '../overlay'
import ActionSheet, { type SheetAction } from './ActionSheet.vue'
import Modal, { type ModalAnswer, type ModalOptions } from './Modal.vue'
import { endToast } from './notice'

export { default as Feedback } from './Feedback.vue'
export { hideLoading, showLoading, toast, whileLoading, type NoticeOptions } from './notice'
export type { ModalAnswer, ModalInput, ModalOptions } from './Modal.vue'
export { reasonOf } from './reason'
export type { SheetAction } from './ActionSheet.vue'

const asked = new Set<() => boolean>()
/** A question waits for the person. One that was confirmed waits for its outcome. */
export const isAsking = () => [...asked].some((waits) => waits())

/** Asks a question and waits for the answer. Going back means no, and so does the `end` of what it is about. */
export async function modal(options: ModalOptions, end?: AbortSignal): Promise<ModalAnswer> {
  // It would cover the question.
  endToast()
  let busy = false
  const confirm = async (value: string) => {
    busy = true
    try {
      await options.confirm?.(value)
    } finally {
      busy = false
    }
  }
  const { result, close } = openOverlay<ModalAnswer>(Modal, { ...options, confirm, mayLeave }, () => busy)
  end?.addEventListener('abort', () => close())
  const waits = () => !busy
  asked.add(waits)
  const answer = await result
  asked.delete(waits)
  return answer ?? { confirmed: false }
}

/** Asks whether to leave a form that was filled in. */
export async function mayLeave(end?: AbortSignal): Promise<boolean> {
  const content = '填写的内容还没有提交，确定离开吗？'
  return (await modal({ content, cancelText: '继续填写', confirmText: '离开' }, end)).confirmed
}

/** Offers a list from below and answers with the place of the chosen action; none when it was closed. */
export const actionSheet = (options: {
  title?: string
  actions: readonly SheetAction[]
}): Promise<number | undefined> => openOverlay<number>(ActionSheet, options).result
