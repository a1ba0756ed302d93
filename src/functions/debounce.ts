/**
 * A burst of calls runs once: at its first call, or, when not immediate, at the end with the last call's arguments.
 * The burst ends after `wait` milliseconds without a call.
 */
export function debounce<This, Args extends unknown[]>(
  run: (this: This, ...args: Args) => unknown,
  wait = 1000,
  immediate = true,
) {
  let pending: ReturnType<typeof setTimeout> | undefined
  return function (this: This, ...args: Args) {
    const first = pending === undefined
    clearTimeout(pending)
    pending = setTimeout(() => {
      pending = undefined
      if (!immediate) run.apply(this, args)
    }, wait)
    if (immediate && first) run.apply(this, args)
  }
}
