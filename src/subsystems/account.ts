import { modalError } from '@/functions/modals'
import { relaunch } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { completeLogin, loginRefused, loseLogin, markOf, onLoginElsewhere, token } from '@/session'
import type { Subsystem } from '@/start'

/** Begins as if the app had just been opened: no page and nothing in memory stays of whoever was here. */
function startAnew() {
  // On a poor line it takes a while.
  document.body.hidden = true
  history.replaceState(null, '', location.pathname)
  location.reload()
}

interface End {
  reason: string
  /** Which login it was. */
  of: string
}

/** Nobody has signed in since, on another page or in another tab. */
const isLatest = ({ of }: End) => ['', of].includes(markOf(token()))

let isTold = false
const untold = 'loginEnd'

/** Says why the login is over, once for however many servers. However that is closed, a new login follows. */
async function tell(end: End) {
  if (isTold) return
  isTold = true
  // The phone may close the app before anybody has read it.
  storage.set(untold, end)
  // Whoever made the call shows its failure; the question takes the place of that notice instead of lying below it.
  await new Promise((resolve) => setTimeout(resolve))
  await modalError({ content: end.reason })
  isTold = false
  storage.remove(untold)
  if (!isLatest(end)) return
  loseLogin()
  relaunch('/pages/logon/index')
}

export default {
  start() {
    onLoginElsewhere(startAnew)
    loginRefused.on((reason) => void tell({ reason, of: markOf(token()) }))
    const end = storage.get<End>(untold)
    if (end?.reason && isLatest(end)) void tell(end)
    else storage.remove(untold)
  },
  // On a building site a reply gets lost: what the login lacks is fetched when the app comes to the front again.
  front: completeLogin,
} satisfies Subsystem
