/* The app on the phone itself: a worker (`worker.ts`) keeps a whole build, and takes over the next one once it is whole. */
import { http, NoReply } from '../network'
import { runStorage } from '../storage'

/** Lets the browser keep the app. Where it can't, the app comes over the network at each start. */
export async function keepApp() {
  await navigator.serviceWorker?.register('/sw.js')
}

const codeOf = (page: Document) => page.querySelector('script[type=module]')?.getAttribute('src')

/** Whether a start would bring another build than the one that runs here. */
async function isOutdated(): Promise<boolean> {
  const reply = await fetch('/', { cache: 'no-cache' })
  const next = codeOf(new DOMParser().parseFromString(await reply.text(), 'text/html'))
  // A server that is down for a while has a page of its own.
  return reply.ok && !!next && next !== codeOf(document)
}

/**
 * Starts the app anew, since a part of it did not come: browsers remember that for as long as the app runs, and don't ask
 * again. In a dead spot, a phone that doesn't keep the app yet would have none at all then.
 */
export async function startAnew() {
  const isKept = !!navigator.serviceWorker?.controller
  const reply = isKept || (await http({ url: '/', method: 'HEAD', reads: true }).catch(() => undefined))
  if (reply === true || reply?.status === 200) location.reload()
}

/** Waits until a newer build is whole. */
const arrived = (worker: ServiceWorker) =>
  new Promise<void>((resolve, reject) => {
    const look = () => {
      if (worker.state === 'activated') resolve()
      if (worker.state === 'redundant') reject(new Error('the new build did not come whole'))
    }
    worker.addEventListener('statechange', look)
    look()
  })

/** What hangs fails. A build that is on its way has such a limit of its own, in the worker. */
const inTime = <T>(small: Promise<T>) =>
  Promise.race([
    small,
    new Promise<never>((_, reject) => setTimeout(() => reject(new NoReply('timeout')), 30_000)),
  ])

/** Fetches the newer build that the app's own web server may have. Tells whether a start would bring one. */
export async function fetchNewer(): Promise<boolean> {
  const kept = await navigator.serviceWorker?.getRegistration()
  // Without a network, or where nothing is kept any more, the answer is below.
  if (kept) await inTime(kept.update().catch(() => undefined))
  const next = kept?.installing ?? kept?.waiting
  if (next) return arrived(next).then(() => true)
  return inTime(isOutdated())
}

/**
 * Starts the build that has replaced this one on the server, when a part of this one is gone there. Once: a web server
 * that goes on naming the old one must not keep the app from standing still.
 */
export async function replaceBuild() {
  const own = codeOf(document) ?? ''
  if (runStorage.text('replacedBuild') === own || !(await isOutdated())) return
  runStorage.set('replacedBuild', own)
  location.reload()
}
