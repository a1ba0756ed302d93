import { onScopeDispose, shallowRef } from 'vue'

/** Seconds on a clock, not ticks: a phone that slept meanwhile has waited too. */
export function useCountdown(last: number) {
  const seconds = shallowRef<number>()
  let timer: ReturnType<typeof setInterval> | undefined

  function stop() {
    clearInterval(timer)
    seconds.value = undefined
  }

  /** Counts from 60 down to the last second. */
  function start() {
    stop()
    const began = Date.now()
    seconds.value = 60
    timer = setInterval(() => {
      const left = 60 - Math.round((Date.now() - began) / 1000)
      if (left < last) stop()
      else seconds.value = left
    }, 1000)
  }

  onScopeDispose(stop)
  return { seconds, start, stop }
}
