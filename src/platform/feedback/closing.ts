import { onScopeDispose } from 'vue'
import { holdBack, topPage } from '../pages/stack'
import { modal } from './index'

/**
 * The way out of a sheet. Whoever goes back, or taps beside it, while something in it is filled in and not sent is asked
 * first.
 */
export function useWayOut(isFilled: () => boolean | undefined, close: () => void): () => Promise<void> {
  const page = topPage()
  async function leave() {
    const question = {
      content: '填写的内容还没有提交，确定离开吗？',
      cancelText: '继续填写',
      confirmText: '离开',
    }
    if (!isFilled() || (await modal(question)).confirmed) close()
  }
  onScopeDispose(
    holdBack(() => {
      // With its page, a sheet goes without a word.
      const asks = !!page?.visible && !!isFilled()
      if (asks) void leave()
      return asks
    }),
  )
  return leave
}
