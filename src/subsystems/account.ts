import { runStorage } from '@/platform/storage'
import { completeLogin, onLoginElsewhere } from '@/session'
import { subsystem } from '@/start'

/** Begins as if the app had just been opened: no page and nothing in memory stays of whoever was here. */
function startAnew() {
  runStorage.remove(...runStorage.keys())
  history.replaceState(null, '', location.pathname)
  location.reload()
}

export default subsystem({
  start: () => onLoginElsewhere(startAnew),
  // On a building site a reply gets lost: what the login lacks is fetched when the app comes to the front again.
  front: completeLogin,
})
