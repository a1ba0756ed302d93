import { onScopeDispose } from 'vue'
import { toast } from './feedback/notice'
import { holdBack, topPage } from './pages/stack'

/** For whoever leaves before something is done. */
export const goesOn = '操作还没有完成，离开后会继续'

/** For whoever comes back before that. */
export const stillSent = '上次提交还在路上，收到答复后才能修改'

/**
 * The way out of a sheet. Whoever goes back, or taps beside it, while something in it is filled in is asked first
 * (`mayLeave`); while that is on its way (`isBusy`), they are told that it goes on.
 */
export function useWayOut(
  isFilled: () => boolean,
  close: () => void,
  mayLeave: () => Promise<boolean>,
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
