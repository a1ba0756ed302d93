import { globalData } from '@/globalData'
import { appVersion, noticeTapped, pushArrived } from '@/platform/device'
import { offers } from '@/platform/offers'
import { platformID } from '@/session'
import type { Subsystem } from '@/start'
import { openArrived, openTapped } from '@/start/push'
import { useProjectStore } from '@/store/modules/project'
import { versionUpdating } from '@/utils/api/app'

/** Asks for a newer version; the workbench offers it. On an iPhone, updates are the store's business. */
async function renewApp() {
  if (platformID === 1) return
  const { data } = await versionUpdating({ appVersion: appVersion.code })
  if (data) Object.assign(globalData, { appInfo: data, appVersion: !!data.versionUpdating })
}

export default {
  start() {
    noticeTapped.on(openTapped)
    pushArrived.on(openArrived)
    renewApp().catch((reason: unknown) => console.warn('No word of a newer version:', reason))
  },
  loginEnd() {
    offers.value = []
    useProjectStore().forget()
  },
} satisfies Subsystem
