import variant from '@jitl/quickjs-singlefile-browser-release-sync'
import { newQuickJSWASMModuleFromVariant, type QuickJSHandle } from 'quickjs-emscripten-core'
import { reasonOf } from '@/platform/feedback'
import type { Watch } from './halted'
import inside from './inside.js?raw'

type Values = Record<string, unknown>

/** What scripts can read, write and call. */
export interface ScriptHost {
  /** The record that they share with the app stands under this name in their argument; without one, its fields do. */
  shared?: string
  /** By name, or "record.name". What a promise brings reaches the script as a promise. */
  tools: Record<string, (...args: never[]) => unknown>
  /** A script wrote fields of the shared record. */
  write(changed: Values): void
  /** Hears when scripts begin to run, and when they have ended. */
  watch?: Pick<Watch, 'begin' | 'end'>
}

export interface Evaluator {
  /** Fields of the shared record have changed; the scripts learn it when they run next. */
  tell(changed: Values): void
  /**
   * Runs the text of a script; `data` is what its argument holds besides. Tells whether its result is truthy, or
   * promises the end of what it waits for. One that fails or is no function is logged and has no answer.
   */
  run(text: string, data?: Values): boolean | Promise<void> | undefined
  /** Whether a pattern finds something in a text. One that is invalid or takes too long finds all. */
  matches(pattern: string, value: string): boolean
}

interface Changed {
  changed: Values
}

interface Outcome extends Partial<Changed> {
  missing?: boolean
  waits?: boolean
  holds?: boolean
}

const megabyte = 2 ** 20
const scriptTime = 1000
const patternTime = 50
/** So many steps of promises run before the clock is asked. */
const portion = 100

/**
 * An engine of its own for the scripts of one form or list. It is never closed but left to the garbage collector:
 * closing one in which something still waits would end in a crash.
 */
export async function openEvaluator({ shared, tools, write, watch }: ScriptHost): Promise<Evaluator> {
  const vm = (await newQuickJSWASMModuleFromVariant(variant)).newContext()
  vm.runtime.setMemoryLimit(64 * megabyte)
  vm.runtime.setMaxStackSize(megabyte / 4)
  let deadline = Infinity
  vm.runtime.setInterruptHandler(() => Date.now() > deadline)

  let news: Values = {}
  const takeNews = () => {
    const changed = news
    news = {}
    return changed
  }
  let count = 0
  const waiting = new Map<number, (done: boolean) => void>()

  function within<T>(time: number, act: () => T): T {
    const before = deadline
    deadline = Math.min(before, Date.now() + time)
    try {
      return act()
    } finally {
      deadline = before
    }
  }
  /** Gives a script its time. One that another has set off belongs to that one. */
  function running<T>(act: () => T): T {
    if (deadline < Infinity) return within(scriptTime, act)
    watch?.begin()
    try {
      return within(scriptTime, act)
    } finally {
      watch?.end()
    }
  }

  const all: ScriptHost['tools'] = {
    ...tools,
    settled(id: number, done: boolean) {
      waiting.get(id)?.(done)
      waiting.delete(id)
    },
    log: (...words: unknown[]) => console.warn('A script says:', ...words),
  }

  /** A script calls one of its tools. */
  function answer(asked: string) {
    const { name, args, changed } = JSON.parse(asked) as { name: string; args: never[]; changed: Values }
    write(changed)
    const reply: Values = {}
    try {
      const value = all[name]?.(...args)
      if (value instanceof Promise) {
        const id = (reply.waits = ++count)
        value.then(
          (value: unknown) => settle({ id, value }),
          (failure: unknown) => settle({ id, failed: reasonOf(failure) }),
        )
      } else reply.value = value
    } catch (failure) {
      reply.failed = reasonOf(failure)
    }
    return JSON.stringify({ ...reply, changed: takeNews() })
  }

  const host = vm.newFunction('host', (asked) => vm.newString(answer(vm.getString(asked))))
  const program = vm.unwrapResult(vm.evalCode(inside))
  const setup = vm.newString(JSON.stringify({ shared, tools: Object.keys(tools) }))
  const parts = vm.unwrapResult(vm.callFunction(program, vm.undefined, host, setup))
  const [run, settled, collect, matches] = ['run', 'settle', 'collect', 'matches'].map((name) =>
    vm.getProp(parts, name),
  ) as [QuickJSHandle, QuickJSHandle, QuickJSHandle, QuickJSHandle]

  function call<T>(part: QuickJSHandle, input: unknown = {}): T {
    const text = vm.newString(JSON.stringify(input))
    const result = vm.unwrapResult(vm.callFunction(part, vm.undefined, text))
    const output = vm.getString(result)
    text.dispose()
    result.dispose()
    return JSON.parse(output) as T
  }

  const takeChanges = () => write(call<Changed>(collect).changed)
  /** Lets scripts go on that waited. Their chain may have no end, so it comes in portions, with time left for the rest. */
  function goOn() {
    if (!vm.runtime.hasPendingJob()) return
    while (vm.runtime.hasPendingJob() && Date.now() < deadline - patternTime)
      vm.runtime.executePendingJobs(portion).dispose()
    takeChanges()
  }

  function settle(what: { id: number; value?: unknown; failed?: string }) {
    running(() => {
      call(settled, { ...what, changed: takeNews() })
      goOn()
    })
  }

  /** What a script had written before it failed stands. An engine that broke with it has nothing to tell. */
  function salvage() {
    try {
      takeChanges()
    } catch (failure) {
      console.warn('The script engine is broken:', failure)
    }
  }

  return {
    tell: (changed) => void Object.assign(news, changed),
    run(text, data = {}) {
      const id = ++count
      return running(() => {
        try {
          const input = { text, data, changed: takeNews(), id }
          const { missing, waits, holds, changed } = call<Outcome>(run, input)
          if (missing) throw new Error(`It is no function: ${text.slice(0, 80)}`)
          if (changed) write(changed)
          const end =
            waits &&
            new Promise<void>((resolve, reject) =>
              waiting.set(id, (done) => (done ? resolve() : reject(new Error('refused')))),
            )
          // Only a submission waits for it.
          if (end) end.catch(() => console.warn('What a script asked for was refused:', text.slice(0, 80)))
          goOn()
          return end || holds
        } catch (failure) {
          console.warn('A script failed:', failure)
          salvage()
          return undefined
        }
      })
    },
    matches(pattern, value) {
      try {
        return within(patternTime, () => call<boolean>(matches, { pattern, value }))
      } catch (failure) {
        console.warn('A pattern failed:', pattern, failure)
        return true
      }
    },
  }
}
