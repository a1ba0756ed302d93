import { onScopeDispose } from 'vue'
import { modal } from './feedback'
import type { OpenPage } from './pages/page'
import { closesForm, holdBack, push, topPage } from './pages/stack'

/** Asks whether to leave a form that was filled in. */
export async function mayLeave(end?: AbortSignal): Promise<boolean> {
  const content = '填写的内容还没有提交，确定离开吗？'
  return (await modal({ content, cancelText: '继续填写', confirmText: '离开' }, end)).confirmed
}

/** Opens a page for whoever wants to see it now. Where that closes a form they have filled in, they are asked first. */
export async function follow(page: string): Promise<OpenPage | undefined> {
  return closesForm(page) && !(await mayLeave()) ? undefined : push(page)
}

/**
 * The way out of a sheet. Whoever goes back, or taps beside it, while something in it is filled in and not sent is asked
 * first.
 */
export function useWayOut(isFilled: () => boolean, close: () => void): () => Promise<void> {
  const page = topPage()
  const leave = async () => void ((!isFilled() || (await mayLeave())) && close())
  const release = holdBack(() => {
    // With its page, a sheet goes without a word.
    const asks = !!page?.visible && isFilled()
    if (asks) void leave()
    return asks
  })
  page?.filled.add(isFilled)
  onScopeDispose(() => {
    release()
    page?.filled.delete(isFilled)
  })
  return leave
}
