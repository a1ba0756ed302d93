import { toast } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { launchMessaging, messaging } from '@/services/privateChat/client'
import { $checkLogin, messagingToken, platformID } from '@/session'
import { apiAddr, wsAddr } from '@/settings'
import { subsystem } from '@/start'

/** The first page needs the line for itself; the client and the history come after it. */
const afterFirstPage = 2000

/** Brings the service up for whoever is signed in. */
async function launch() {
  const credentials = { userID: storage.text('IMUserID'), token: storage.text('IMTocken') }
  if (!$checkLogin() || !credentials.token) return
  const { startClient } = await import('@/services/privateChat/start')
  const outcome = await launchMessaging(startClient(), { platformID, apiAddr, wsAddr }, credentials)
  if (outcome === 'failed') toast('初始化IMSDK失败！')
  if (outcome === 'refused') storage.remove('IMTocken')
}

export default subsystem({
  start() {
    messagingToken.on(launch)
    setTimeout(launch, afterFirstPage)
  },
  loginEnd: () => messaging()?.logout(),
})
