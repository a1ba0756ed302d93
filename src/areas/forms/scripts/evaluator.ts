import variant from '@jitl/quickjs-singlefile-browser-release-sync'
import { newQuickJSWASMModuleFromVariant, type QuickJSHandle } from 'quickjs-emscripten-core'
import { reasonOf } from '@/platform/feedback'
import { isJson } from '@/functions/values'
import { madeOf } from '../spots'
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
  /** Hears when scripts begin to run; what it answers with hears when they have ended. */
  begin?: () => () => void
}

export interface Evaluator {
  /** Fields of the shared record have changed; the scripts learn it when they run next. */
  tell(changed: Values): void
  /**
   * Runs the text of a script; `data` is what its argument holds besides. Tells whether its result is truthy, or
   * promises the end of what it waits for. One that fails or is no function is logged and has no answer. `around` wraps
   * all that it does, also after it has waited.
   */
  run(text: string, data?: Values, around?: Around): boolean | Promise<void> | undefined
  /** Waits for what scripts have asked for, if anything. Tells whether that was so. */
  rest(): Promise<boolean>
  /** Whether a pattern finds something in a text. One that is invalid or takes too long finds all. */
  matches(pattern: string, value: string): boolean
}

export type Around = <T>(act: () => T) => T

/** A value that crosses; the records of a list have numbers, by which both sides know them again. */
interface Packed {
  value: unknown
  rows?: (number | undefined)[]
}

interface Changed {
  changed: Record<string, Packed>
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
export async function openEvaluator({ shared, tools, write, begin }: ScriptHost): Promise<Evaluator> {
  const vm = (await newQuickJSWASMModuleFromVariant(variant)).newContext()
  vm.runtime.setMemoryLimit(64 * megabyte)
  vm.runtime.setMaxStackSize(megabyte / 4)
  let deadline = Infinity
  vm.runtime.setInterruptHandler(() => Date.now() > deadline)

  /** The records of lists that scripts have been given, by their numbers. */
  const rows = new Map<number, Values>()
  const numbers = new WeakMap<object, number>()
  let lastRow = 0
  function numberOf(row: unknown) {
    if (!isJson(row)) return undefined
    // One that a script has made keeps its number.
    const number = numbers.get(row) ?? numbers.get(madeOf.get(row) ?? row) ?? ++lastRow
    numbers.set(row, number)
    rows.set(number, row)
    return number
  }
  /** A copy of a row that is known tells whose it is; a new row keeps its number. */
  function unpack({ value, rows: own = [] }: Packed) {
    for (const [at, number] of own.entries()) {
      const copy = (value as object[])[at]
      if (!number || !copy) continue
      const row = rows.get(number)
      if (row) madeOf.set(copy, row)
      else numbers.set(copy, number)
    }
    return value
  }
  const take = (changed: Changed['changed']) =>
    write(Object.fromEntries(Object.entries(changed).map(([name, packed]) => [name, unpack(packed)])))

  let news: Values = {}
  function takeNews() {
    const changed = Object.entries(news).map(([name, value]): [string, Packed] => [
      name,
      Array.isArray(value) ? { value, rows: value.map(numberOf) } : { value },
    ])
    news = {}
    return Object.fromEntries(changed)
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
    const end = begin?.()
    try {
      return within(scriptTime, act)
    } finally {
      end?.()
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

  /** What is around the script that runs now. */
  let around: Around = (act) => act()
  function inTurn<T>(own: Around, act: () => T): T {
    const before = around
    around = own
    try {
      return own(act)
    } finally {
      around = before
    }
  }

  /** Calls of scripts that have no answer yet. */
  const asked = new Set<Promise<void>>()
  /** A script calls one of its tools. */
  function answer(call: string) {
    const { name, args, changed } = JSON.parse(call) as { name: string; args: Packed[] } & Changed
    take(changed)
    const reply: Values = {}
    try {
      const value = all[name]?.(...(args.map(unpack) as never[]))
      if (value instanceof Promise) {
        const id = (reply.waits = ++count)
        const own = around
        const arrive = (what: object) => {
          asked.delete(arrival)
          inTurn(own, () => settle({ id, ...what }))
        }
        const arrival = value.then(
          (value: unknown) => arrive({ value }),
          (failure: unknown) => arrive({ failed: reasonOf(failure) }),
        )
        asked.add(arrival)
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

  const takeChanges = () => take(call<Changed>(collect).changed)
  /** Lets scripts go on that waited. Their chain may have no end, so it comes in portions, with time left for the rest. */
  function goOn() {
    if (vm.runtime.hasPendingJob()) {
      while (vm.runtime.hasPendingJob() && Date.now() < deadline - patternTime)
        vm.runtime.executePendingJobs(portion).dispose()
      takeChanges()
    }
    // Nothing comes any more that could end what still waits.
    if (asked.size) return
    for (const end of waiting.values()) end(false)
    waiting.clear()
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
    run(text, data = {}, own = around) {
      const id = ++count
      const act = () => {
        try {
          const input = { text, data, changed: takeNews(), id }
          const { missing, waits, holds, changed } = call<Outcome>(run, input)
          if (missing) throw new Error(`It is no function: ${text.slice(0, 80)}`)
          if (changed) take(changed)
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
      }
      return inTurn(own, () => running(act))
    },
    async rest() {
      const isAsking = asked.size > 0
      while (asked.size) await Promise.all(asked)
      return isAsking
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
