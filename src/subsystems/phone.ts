import { clearNotices, lockOrientation, offerNotices, setBadge } from '@/platform/device'
import { $checkLogin, personal } from '@/session'
import type { Subsystem } from '@/start'
import { perListener } from '@/components/person/PermissionNote/perListener'

/** The first page stands by then: a question closes with the page that it lies on. */
const afterFirstPage = 3000

/** Once for each login. Only who has put the app on their phone expects its notices there. */
function askForNotices() {
  if (!matchMedia('(display-mode: standalone)').matches) return
  setTimeout(() => {
    if (!$checkLogin() || personal.get('noticesOffered')) return
    personal.set('noticesOffered', true)
    void offerNotices()
  }, afterFirstPage)
}

export default {
  start() {
    perListener()
    askForNotices()
    return lockOrientation('portrait')
  },
  front: () => setBadge(0),
  login: askForNotices,
  // They may hold what friends wrote.
  loginEnd: clearNotices,
} satisfies Subsystem
