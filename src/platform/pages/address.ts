import { watch } from 'vue'
import { runStorage } from '../storage'
import type { OpenPage } from './page'
import { askBack, back, openAgain, openFirst, push, stack, type PageTrace } from './stack'

/*
 * The browser's history follows the page stack, one entry for each open page above a floor entry. The floor
 * makes the last page's back heard too, so that a popup on a tab can close before the app is left.
 * The address shows only the path; the query lies in per-run storage under the page's id.
 */

interface Mark {
  page: string
  /** Position above the floor. */
  at: number
}

const floor = 'floor'
let entries: string[] = []
let at = 0

const keyOf = (page: string) => `page:${page}`
const markOf = (state: unknown): Mark | undefined =>
  typeof state === 'object' && state && 'page' in state && 'at' in state ? (state as Mark) : undefined

function forget(pages: readonly string[]) {
  const open = new Set(stack.value.map((page) => page.id))
  runStorage.remove(...pages.filter((page) => !open.has(page)).map(keyOf))
}

function keepQuery(page: OpenPage) {
  try {
    runStorage.set(keyOf(page.id), page.queryText)
  } catch (failure) {
    // The page has its query; only a reload will miss it.
    console.warn(`The query of ${page.route} is too long to be kept`, failure)
  }
}

function write(how: 'pushState' | 'replaceState', position: number, page: OpenPage | undefined) {
  const id = page?.id ?? floor
  const dropped = how === 'pushState' ? entries.splice(position) : entries.splice(position, 1)
  entries.splice(position, 0, id)
  forget(dropped)
  at = position
  const shown = page ?? stack.value[0]
  if (page) keepQuery(page)
  history[how]({ page: id, at: position } satisfies Mark, '', `#/${shown?.route ?? ''}`)
}

let arrived: (() => void) | undefined

/** Moves within the history and waits until the browser is there. */
async function go(steps: number) {
  if (!steps) return
  await new Promise<void>((resolve) => {
    // A browser that ignores the step must not hold up the address for good, but a busy phone may take seconds.
    const late = setTimeout(resolve, 10_000)
    arrived = () => {
      clearTimeout(late)
      resolve()
    }
    history.go(steps)
  })
  arrived = undefined
}

let following = false

async function follow() {
  if (following) return
  following = true
  try {
    for (;;) {
      const pages = [undefined, ...stack.value]
      const same = pages.findIndex((page, position) => entries[position] !== (page?.id ?? floor))
      if (same < 0) {
        if (at === pages.length - 1) break
        await go(pages.length - 1 - at)
      } else if (at >= same) {
        await go(same - at)
        write('replaceState', same, pages[same])
      } else {
        await go(same - 1 - at)
        write('pushState', same, pages[same])
      }
    }
  } finally {
    following = false
  }
}

function typed(): [path: string, query: string] {
  const [path = '', ...query] = location.hash.replace(/^#\/?/, '').split('?')
  return [path, query.join('?')]
}

function moved(event: PopStateEvent) {
  const mark = markOf(event.state)
  if (arrived) {
    at = mark?.at ?? at
    arrived()
    return
  }
  if (!mark) {
    // Somebody typed another address: the browser has put an entry behind the current one.
    forget(entries.splice(at + 1, Infinity, ''))
    at += 1
    const [path, query] = typed()
    push(`/${path}?${query}`)
  } else {
    const steps = at - mark.at
    at = mark.at
    if (steps < 0) push(`/${typed()[0]}?${runStorage.text(keyOf(mark.page))}`)
    else if (steps > 1 && mark.at > 0) back(steps)
    else if (!askBack()) {
      // Nobody wants to stay: the floor is left as well, out of the app.
      history.back()
      return
    }
  }
  void follow()
}

const openPages = 'pages'

/** A phone ends an app in the background without a word: what is open is kept at every change. */
function keepPages() {
  const traces = stack.value.map(({ route, queryText, asked }): PageTrace => [route, queryText, asked])
  try {
    runStorage.set(openPages, traces)
  } catch (failure) {
    runStorage.remove(openPages)
    console.warn('The open pages are too many to be kept', failure)
  }
}

/** Opens the page that the address names, or all that were open, and keeps both in step from then on. */
export function startAddress() {
  const mark = markOf(history.state)
  const [path, query] = typed()
  at = mark?.at ?? 0
  entries = Array.from({ length: at + 1 }, () => '')
  const before = runStorage.get<PageTrace[]>(openPages)
  // A reload without a network loses the mark, and the next one finds only the path.
  const isAgain = mark ?? (!query && before?.at(-1)?.[0] === path)
  if (before && isAgain) openAgain(before)
  else openFirst(path, mark ? runStorage.text(keyOf(mark.page)) : query)
  keepPages()
  const left = runStorage.keys().filter((key) => key.startsWith('page:'))
  runStorage.remove(...left)
  window.addEventListener('popstate', moved)
  watch(stack, () => {
    keepPages()
    void follow()
  })
  void follow()
}
