import { onBeforeUnmount, onMounted, shallowReactive, watch } from 'vue'
import { whyOf } from '@/functions/modals'
import { isSame } from '@/functions/values'
import { actionSheet, toast } from '@/platform/feedback'
import { NoReply, online } from '@/platform/network'
import { topPage } from '@/platform/pages'
import { thisLogin, unsentOf, type Unsent } from '@/session'

interface Options<T> {
  /** Rejects when that failed; answers `false` when the person called it off. `value` must follow by then. */
  save: (next: T) => Promise<unknown>
  /**
   * For words: an app-wide name under which they are kept until they are saved, though the page or the app is closed,
   * or a server refuses them. Without a name, what was refused goes back.
   */
  name?: string
  /** How people are told of it, where it is no text. */
  words?: (next: T) => string
  /** Asks what the server has now. If a colleague has changed it meanwhile, the person chooses which one stays. */
  latest?: () => Promise<T>
}

export interface AutoSave<T> {
  /** What the person made of it, or else what the server has. */
  readonly value: T
  readonly busy: boolean
  /** Why it isn't saved yet. */
  readonly trouble: string | undefined
  /** It is being written, and not to be saved yet. */
  write(next: T): void
  /** Saves what was written last. When something is on its way, that waits for its turn. */
  save(): void
  /** Both, for what is chosen by a tap. */
  set(next: T): void
  /** Back to what the server has. */
  undo(): void
}

interface Writing<T> {
  next: T
  /** What the server had before, and what it may have by now, for its answer was lost. */
  known: readonly T[]
}

/** The address of the page on which something is written, which saves it when it opens again. */
export function pageHere(): string | undefined {
  const page = topPage()
  return page && `/${page.route}?${page.queryText}`
}

/** What becomes of the writing in this run, for all pages that show it. */
interface Way {
  isWanted: boolean
  busy: boolean
  trouble?: string
  /**
   * Why the server doesn't take it. It isn't sent again as it is, unless the person wants that, or has signed in again:
   * then perhaps only their login was over.
   */
  refusal?: string
  /** Ends the wait for the network. */
  wake?: () => void
  isSameLogin: () => boolean
}
const ways = new WeakMap<object, Way>()

function wayOf(unsent: object): Way {
  const way = ways.get(unsent) ?? shallowReactive({ isWanted: false, busy: false, isSameLogin: thisLogin() })
  ways.set(unsent, way)
  return way
}

/** Servers tidy up the blanks in a text. */
const isAlike = (one: unknown, other: unknown) =>
  isSame(one, other) || String(one).replace(/\s/g, '') === String(other).replace(/\s/g, '')

/** Until there is a network. Where there is one, the server was out of reach, and is tried again after a while. */
const reconnected = (way: Way) =>
  new Promise<void>((resolve) => {
    const timer = setInterval(() => online.value && way.wake?.(), 15_000)
    const stop = watch(online, (now) => now && way.wake?.())
    way.wake = () => {
      clearInterval(timer)
      stop()
      resolve()
    }
  })

/** Long texts are told apart by the place where they begin to differ. */
function excerpt(text: unknown, other: unknown): string {
  const [own, its] = [String(text), String(other)]
  let same = 0
  while (same < own.length && own[same] === its[same]) same++
  const start = same < 60 ? 0 : same - 20
  return (start ? '…' : '') + own.slice(start, start + 100) || '（空）'
}

/** Which of two texts stays; none when the person hasn't decided. */
async function choose(mine: unknown, theirs: unknown): Promise<'mine' | 'theirs' | undefined> {
  const index = await actionSheet({
    title: '您写的内容，同事刚刚也改了，保留哪一个？',
    actions: [
      { name: '保存我写的', subname: excerpt(mine, theirs) },
      { name: '保留同事写的', subname: excerpt(theirs, mine) },
    ],
  })
  return index === undefined ? undefined : index ? 'theirs' : 'mine'
}

/**
 * Something that is saved by itself: a name, a note, a switch. `value` is what the server has. An answer settles only
 * what it answers, so what was written meanwhile stays and follows; without a network it is sent once there is one.
 */
export function useAutoSave<T>(
  value: () => T,
  { save, name, words = String, latest }: Options<T>,
): AutoSave<T> {
  const unsent: Unsent<Writing<T>> = name ? unsentOf(name) : shallowReactive({ state: 'typed' })
  const way = wayOf(unsent)
  let isOpen = true

  function keep(writing: Writing<T> | undefined) {
    way.refusal = undefined
    if (!writing) way.trouble = undefined
    Object.assign(unsent, { words: writing && words(writing.next), data: writing })
  }

  /** The server has this. What was written since goes on from there. */
  function settle(sent: T) {
    const next = unsent.data?.next
    keep(next === undefined || isSame(next, sent) ? undefined : { ...unsent.data, next, known: [sent] })
  }

  async function send({ next, known }: Writing<T>) {
    if (known.length === 1 && isSame(next, known[0])) return settle(next)
    const present = latest ? await latest() : known[0]
    if (latest && isSame(next, present)) return settle(next)
    if (![next, ...known].some((one) => isAlike(one, present))) {
      const choice = await choose(next, present)
      if (choice === 'theirs') keep(undefined)
      if (!choice) way.trouble = '同事也改了这里，您写的还没有保存'
      if (choice !== 'mine') return
    }
    if (unsent.data) keep({ ...unsent.data, known: [...known, next] })
    if ((await save(next)) === false) keep(undefined)
    else settle(next)
  }

  async function fail(failure: unknown) {
    if (failure instanceof NoReply) {
      way.isWanted = true
      way.trouble = '还没有保存，有网络后会自动保存'
      if (!isOpen) toast(`您写的内容${way.trouble}`)
      return reconnected(way)
    }
    const reason = whyOf(failure)
    // An emptied field holds no words to keep.
    const stays = name && unsent.data?.next
    // Something else may have been written since, which is sent next.
    if (!way.isWanted) {
      if (stays) way.refusal = reason
      else keep(undefined)
    }
    if (!stays || !isOpen) toast(reason)
  }

  async function run() {
    way.wake?.()
    if (way.busy) return
    way.busy = true
    while (way.isWanted && unsent.data && way.isSameLogin()) {
      way.isWanted = false
      await send(unsent.data).catch(fail)
    }
    way.busy = false
  }

  const auto: AutoSave<T> = {
    get value() {
      return unsent.data ? unsent.data.next : value()
    },
    get busy() {
      return way.busy
    },
    get trouble() {
      return way.refusal ? `没有保存：${way.refusal}` : way.trouble
    },
    write(next) {
      unsent.page = pageHere()
      keep({ next, known: unsent.data?.known ?? [value()] })
    },
    save() {
      if (!unsent.data || way.refusal) return
      way.isWanted = true
      void run()
    },
    set(next) {
      auto.write(next)
      auto.save()
    },
    undo() {
      keep(undefined)
      way.wake?.()
    },
  }
  // What was written before the app was closed, or is left with its page.
  onMounted(auto.save)
  onBeforeUnmount(() => {
    isOpen = false
    auto.save()
  })
  return auto
}
