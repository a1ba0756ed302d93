import { reactive } from 'vue'
import type { UpdateOffer } from './utils/api/app'

/** What the whole app shares for one run, beside the stores. */
interface GlobalData {
  /** The page that opens after a login, a logout and whatever else starts over: the workbench tab. */
  readonly url: string
  /** Open for pages that a push wants to show. */
  noClick: boolean
  /** A newer version of the app is offered, with `appInfo`. */
  appVersion: boolean
  appInfo: Partial<UpdateOffer>
}

export const globalData = reactive<GlobalData>({
  url: '/pages/staging/index',
  noClick: true,
  appVersion: false,
  appInfo: {},
})
