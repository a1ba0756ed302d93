import { onScopeDispose } from 'vue'
import { modal, toast } from './feedback'
import type { OpenPage } from './pages/page'
import { closesForm, holdBack, push, topPage } from './pages/stack'

/** Asks whether to leave a form that was filled in. */
export async function mayLeave(end?: AbortSignal): Promise<boolean> {
  const content = '填写的内容还没有提交，确定离开吗？'
  return (await modal({ content, cancelText: '继续填写', confirmText: '离开' }, end)).confirmed
}

/** For whoever leaves before something is done. */
export const goesOn = '操作还没有完成，离开后会继续'

/** Opens a page for whoever wants to see it now. Where that closes a form they have filled in, they are asked first. */
export async function follow(page: string): Promise<OpenPage | undefined> {
  return closesForm(page) && !(await mayLeave()) ? undefined : push(page)
}

/**
 * The way out of a sheet. Whoever goes back, or taps beside it, while something in it is filled in is asked first; while
 * that is on its way (`isBusy`), they are told that it goes on.
 */
export function useWayOut(
  isFilled: () => boolean,
  close: () => void,
  isBusy: () => boolean = () => false,
): () => Promise<void> {
  const page = topPage()
  const asks = () => isFilled() && !isBusy()
  async function leave() {
    if (asks() && !(await mayLeave())) return
    if (isBusy()) toast(goesOn)
    close()
  }
  const release = holdBack(() => {
    // With its page, a sheet goes without a word.
    const holds = !!page?.visible && (isFilled() || isBusy())
    if (holds) void leave()
    return holds
  })
  page?.filled.add(asks)
  onScopeDispose(() => {
    release()
    page?.filled.delete(asks)
  })
  return leave
}
