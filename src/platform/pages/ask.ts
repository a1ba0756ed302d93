import { inject, onMounted, onScopeDispose, watch, type InjectionKey } from 'vue'
import { pageKey, usePage } from './hooks'
import type { QueryInput } from './query'
import { answer, ask } from './stack'

/** Tells apart those in a page who ask the same. A row of a form gives its name to what stands in it. */
export const askPlace: InjectionKey<() => string> = Symbol('askPlace')

interface AskOptions {
  /** Two in one page who ask the same need a name each, unless they stand in rows of a form. */
  place?: () => string
  /** What `receive` needs is there. After a restart of the app, the answer waits for it. */
  ready?: () => boolean
}

/**
 * Returns what opens a page for an answer: a photo, a person, a place. `receive` gets it, also when the phone has closed
 * the app meanwhile, and with it whatever else was given when asking. Without an answer it isn't called.
 */
export function useAsk<T, About extends unknown[] = []>(
  target: string,
  receive: (answer: T, ...about: About) => unknown,
  { place = inject(askPlace, () => ''), ready = () => true }: AskOptions = {},
): (query?: QueryInput, ...about: About) => void {
  // What lies over a page is gone after a restart, and with it whoever asked.
  const page = inject(pageKey, undefined)
  const name = () => `${target} ${place()}`

  onMounted(() => {
    const by = name()
    const late = page?.late.get(by)
    if (!page || !late) return
    const deliver = () => {
      if (ready() && page.late.delete(by)) receive(late.answer as T, ...(late.about as About))
    }
    watch(ready, deliver, { immediate: true })
  })
  page?.askers.add(name)
  onScopeDispose(() => page?.askers.delete(name))

  return (query = {}, ...about) => {
    const by = name()
    const twins = [...(page?.askers ?? [])].filter((other) => other() === by)
    if (twins.length > 1) console.error(`Several ask for ${by}: give each a place`)
    ask(target, query, (answer) => receive(answer as T, ...about), { by, about })
  }
}

/** Returns the function that answers whoever opened this page with `useAsk`, and closes it. */
export function useAnswer<T>(): (value: T) => void {
  const page = usePage()
  return (value) => answer(page, value)
}
