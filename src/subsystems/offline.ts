import { keepApp, replaceBuild } from '@/platform/offline'
import type { Subsystem } from '@/start'

/** The first page needs the line for itself. */
const afterFirstPage = 5000

/** A line that breaks, or another address, ends the installation without a word. What has come by then stays. */
const nextTry = 60_000

export default {
  start() {
    if (!import.meta.env.PROD) return
    const warn = (reason: unknown) => console.warn('The app is not kept on the phone:', reason)
    const keep = () => void keepApp().catch(warn)
    setTimeout(keep, afterFirstPage)
    const tries = setInterval(keep, nextTry)
    void navigator.serviceWorker?.ready.then(() => clearInterval(tries))
    // The code of a page, or of a part of one, did not come. Without a network there is nothing to ask.
    addEventListener('vite:preloadError', () => void replaceBuild().catch(() => undefined))
  },
} satisfies Subsystem
