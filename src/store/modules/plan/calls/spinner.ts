import { hideLoading, showLoading } from '@/platform/feedback'

/** Oldest first; a timer that has run out stands for a spinner that shows. */
let waiting: ReturnType<typeof setTimeout>[] = []
let shown = 0

/** Shows that the app is busy, unless it is done within the delay. */
export function showSpinner(delay = 0) {
  const timer = setTimeout(() => {
    waiting = waiting.filter((other) => other !== timer)
    shown++
    showLoading()
  }, delay)
  waiting.push(timer)
}

/** Takes back one `showSpinner`. */
export function hiddenSpinner() {
  const timer = waiting.shift()
  if (timer !== undefined) clearTimeout(timer)
  else if (shown > 0 && --shown === 0) hideLoading()
}
