import { toast } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { launchMessaging, messaging, tokenRefused } from '@/services/privateChat/client'
import { $checkLogin, completeLogin, messagingToken, platformID } from '@/session'
import { apiAddr, wsAddr } from '@/settings'
import type { Subsystem } from '@/start'

/** The first page needs the line for itself; the client and the history come after it. */
const afterFirstPage = 2000

/** Since the app came to the front. One refused again would only be followed by the next. */
let isRenewed = false

/** Fetches another token in place of a refused one. Coming to the front fetches what is missing, too. */
async function renewToken() {
  storage.remove('IMTocken')
  if (isRenewed) return
  isRenewed = true
  await completeLogin()
}

/** Brings the service up for whoever is signed in. */
async function launch() {
  const credentials = { userID: storage.text('IMUserID'), token: storage.text('IMTocken') }
  if (!$checkLogin() || !credentials.token) return
  const { startClient } = await import('@/services/privateChat/start')
  const outcome = await launchMessaging(startClient(), { platformID, apiAddr, wsAddr }, credentials)
  if (outcome === 'failed') toast('初始化IMSDK失败！')
  if (outcome === 'refused') await renewToken()
}

export default {
  start() {
    messagingToken.on(launch)
    tokenRefused.on(renewToken)
    setTimeout(launch, afterFirstPage)
  },
  front: () => void (isRenewed = false),
  loginEnd: () => messaging()?.logout(),
} satisfies Subsystem
