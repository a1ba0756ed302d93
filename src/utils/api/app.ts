import { read } from '../request'

/** A newer version of the app. */
export interface UpdateOffer {
  versionUpdating: boolean
  updateContent: string
  /** "true" leaves no choice. */
  mustUpdate: string
  download: string
  /** In bytes. */
  appSize: number
}

/** Asks for an update by the code of the installed version. */
export const versionUpdating = (ask: { appVersion: string | number }) =>
  read.post<UpdateOffer | null>('/app-api/appVersion/versionUpdating', ask)
