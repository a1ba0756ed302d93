import { watch } from 'vue'
import { isIos } from '../device/phone'
import { runStorage, storage } from '../storage'
import type { OpenPage } from './page'
import { askBack, isInner, motion, openAgain, openFirst, push, stack, topPage, type PageTrace } from './stack'
import { hasSwiped } from './swipeBack'

/*
 * The browser's history is as deep as the page stack: one entry for each open page above a floor entry. The floor makes
 * the last page's back heard too, so that a popup on a tab can close before the app is left.
 *
 * A browser skips entries on the way back that were written without a touch. So new ones wait for the first tap, and
 * however far a step back leads, it is one wish to go back; the history then follows what that has closed.
 *
 * The address shows only the path; the query lies in per-run storage under the entry's place.
 */

interface Mark {
  /** Place above the floor. */
  at: number
}

/** Browsers keep 50 entries. The last of ours stands for all pages further up. */
const depth = () => Math.min(stack.value.length, 40)

let at = 0
/** After a way back that closed less than the browser thought, the entry to return to. */
let ahead = 0
/** The page that the current entry names. */
let named: OpenPage | undefined
let touched = false

const keyOf = (place: number) => `page:${place}`
const markOf = (state: unknown): Mark | undefined =>
  typeof state === 'object' && state && 'at' in state ? (state as Mark) : undefined

function write(how: 'pushState' | 'replaceState', place: number) {
  at = place
  named = topPage()
  try {
    runStorage.set(keyOf(at), named?.queryText)
  } catch (failure) {
    // The page has its query; only the browser's way forward will miss it.
    runStorage.remove(keyOf(at))
    console.warn(`The query of ${named?.route} is too long to be kept`, failure)
  }
  history[how]({ at } satisfies Mark, '', `/#/${named?.route ?? ''}`)
}

let arrived: (() => void) | undefined

/** Moves within the history and waits until the browser is there. */
async function go(steps: number) {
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
      const next = Math.min(depth(), Math.max(at, ahead))
      if (next !== at) await go(next - at)
      else if (at < depth() && touched) write('pushState', at + 1)
      else if (named !== topPage()) write('replaceState', at)
      else break
    }
    ahead = at
  } finally {
    following = false
  }
}

/** The inner pages that notices of the phone name: a tap there opens the app with their address. */
const noticed = 'noticed'
const most = 20

/** Has a notice open its page also when the app is closed. */
export function expectTap(target: string) {
  if (!isInner(target)) return
  const { hash } = new URL(`#${target}`, location.href)
  storage.set(noticed, [hash, ...(storage.get<string[]>(noticed) ?? [])].slice(0, most))
}

/** The page that the address names. Without a mark it was typed or is a link, which leads to no inner page. */
function wanted(mark?: Mark): [path: string, query: string] {
  const [path = '', ...query] = location.hash.replace(/^#\/?/, '').split('?')
  if (mark) return [path, runStorage.text(keyOf(mark.at))]
  const isOpen = !isInner(`/${path}`) || storage.get<string[]>(noticed)?.includes(location.hash)
  return isOpen ? [path, query.join('?')] : ['', '']
}

function moved(event: PopStateEvent) {
  const mark = markOf(event.state)
  named = undefined
  if (arrived) {
    at = mark?.at ?? at
    arrived()
    return
  }
  const [before, open] = [at, depth()]
  // Without a mark, somebody typed another address: the browser has put an entry behind the current one.
  at = mark?.at ?? at + 1
  if (at > before) {
    const [path, query] = wanted(mark)
    if (path) push(`/${path}?${query}`)
  } else if (!hasSwiped() && !askBack()) {
    // Nobody wants to stay: the floor is left as well, out of the app.
    history.back()
    return
  }
  // Who swiped has seen the page go; iPhones didn't always say so.
  if (event.hasUAVisualTransition ?? isIos) motion.value = 'none'
  ahead = before - Math.max(0, open - depth())
  void follow()
}

const openPages = 'pages'

/** A phone ends an app in the background without a word: what is open is kept at every change. */
function keepPages() {
  const traces = stack.value.map(({ route, queryText, asked, id }): PageTrace => [
    route,
    queryText,
    asked,
    id,
  ])
  try {
    runStorage.set(openPages, traces)
  } catch (failure) {
    runStorage.remove(openPages)
    console.warn('The open pages are too many to be kept', failure)
  }
}

/** Whatever the tap does, the way back may need an entry that only a tap can write. */
function tapped() {
  touched = true
  void follow()
}

/** Opens the page that the address names, or all that were open, and keeps both in step from then on. */
export function startAddress() {
  const mark = markOf(history.state)
  at = ahead = mark?.at ?? 0
  const before = runStorage.get<PageTrace[]>(openPages)
  // A reload without a network loses the mark, and the next one finds only the path. Without its worker the app starts
  // at an address of its own (`deploy/remove-worker.js`).
  const isAgain = mark ?? (location.search === '?again' || location.hash === `#/${before?.at(-1)?.[0]}`)
  if (before && isAgain) openAgain(before)
  else openFirst(...wanted(mark))
  keepPages()
  window.addEventListener('popstate', moved)
  window.addEventListener('click', tapped, true)
  watch(stack, () => {
    keepPages()
    void follow()
  })
  void follow()
}
