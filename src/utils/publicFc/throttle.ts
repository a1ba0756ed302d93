/** Runs at most once in `wait` milliseconds and drops the rest: at the first call (1), or `wait` after it (2). */
export function throttle<This, Args extends unknown[]>(
  run: (this: This, ...args: Args) => unknown,
  wait = 1000,
  type: 1 | 2 = 1,
) {
  let last = -Infinity
  let pending = false
  return function (this: This, ...args: Args) {
    if (type === 1) {
      if (Date.now() - last <= wait) return
      last = Date.now()
      run.apply(this, args)
    } else if (!pending) {
      pending = true
      setTimeout(() => {
        pending = false
        run.apply(this, args)
      }, wait)
    }
  }
}
