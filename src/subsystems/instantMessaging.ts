import { toast } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { launchMessaging, messaging } from '@/services/instantMessaging'
import { platformID } from '@/session'
import { apiAddr, wsAddr } from '@/settings'
import { subsystem } from '@/start'

export default subsystem({
  async start() {
    const client = messaging()
    if (!client) return
    const credentials = { userID: storage.text('IMUserID'), token: storage.text('IMTocken') }
    const outcome = await launchMessaging(client, { platformID, apiAddr, wsAddr }, credentials)
    if (outcome === 'failed') toast('初始化IMSDK失败！')
    if (outcome === 'refused') storage.remove('IMTocken')
  },
  loginEnd: () => messaging()?.logout(),
})
