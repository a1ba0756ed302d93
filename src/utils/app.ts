/* The small helpers that pages know by these names. */
import { toast } from '@/platform/feedback'
import { closePage, markBelow, openPaths, topPage, type OpenPage } from '@/platform/pages'

/** Nothing, an empty text, an empty list, or a record without fields. Numbers are never empty. */
export function $isEmpty(value: unknown): boolean {
  if (value === undefined || value === null || value === '') return true
  return typeof value === 'object' && !(value instanceof Date) && !Object.keys(value).length
}

/** Has the page below load anew when it shows (`onRefresh`), and goes back to it. */
export function $refreshAndToPrev(page: OpenPage, goBack = true) {
  markBelow(page)
  if (goBack) closePage(page)
}

/** Answers later whether the person still looks at the same page: what they asked for there opens nowhere else. */
export function stillHere(): () => boolean {
  const page = topPage()
  return () => topPage() === page
}

let held: string | undefined

/** Runs a tap's handler, unless another tap on the same page came just before. What opens a page needs none of this. */
export function $noMultipleClicks<A extends unknown[]>(handler: (...args: A) => unknown, ...args: A) {
  const page = openPaths().join()
  if (held === page) return
  held = page
  setTimeout(() => (held = held === page ? undefined : held), 600)
  handler(...args)
}

/** Nothing uses this yet, nor the two below: the address of a picture that the app brings along. */
export const $static = (path: string) => `/static/${path.replace(/^\//, '')}`

export const $toast = (text: string, duration = 3000) => toast(text, { duration })

let count = 0

/** A new name, unique within the run. */
export const $guid = () => `${Date.now().toString(36)}-${(++count).toString(36)}`
