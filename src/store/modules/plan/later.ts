import { loadOnce } from '@/functions/once'

/** A function as one that may have to be loaded first. */
type Later<F> = F extends (...args: never[]) => Promise<unknown>
  ? F
  : F extends (...args: infer A) => infer R
    ? (...args: A) => Promise<R>
    : never

/**
 * Functions of a module that loads with the first call of one of them. They all answer with promises, and run in
 * the order in which they were called.
 */
export function later<M extends object, K extends keyof M & string>(
  load: () => Promise<M>,
  names: readonly K[],
): { [N in K]: Later<M[N]> } {
  const loaded = loadOnce(load)
  const call =
    (name: K) =>
    async (...args: never[]) =>
      ((await loaded())[name] as (...args: never[]) => unknown)(...args)
  return Object.fromEntries(names.map((name) => [name, call(name)])) as { [N in K]: Later<M[N]> }
}
