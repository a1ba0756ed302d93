import { isIos, openPermissionSettings, requestPermission } from '@/platform/device'
import { modal } from '@/platform/feedback'

/** 1 granted, 0 refused this time, -1 refused for good; a record when the phone could not even ask. */
export type PermissionResult = 1 | 0 | -1 | { code: string; message: string }

const results = { granted: 1, refused: 0, blocked: -1 } as const

async function offerSettings() {
  const { confirmed } = await modal({
    title: '权限未开启！',
    cancelText: '稍后再说',
    cancelColor: 'var(--text)',
    confirmText: '前往设置权限',
    confirmColor: 'var(--danger)',
  })
  if (confirmed) await openPermissionSettings()
}

/** Asks the phone for a permission by its Android name, and shows the way to the settings when it is refused for good. */
async function requestAndroidPermission(permission: string): Promise<PermissionResult> {
  try {
    const answer = await requestPermission(permission)
    // The caller goes on while the question stands.
    if (answer === 'blocked') void offerSettings()
    return results[answer]
  } catch (failure) {
    const { name, message } = failure as Error
    return { code: name, message }
  }
}

export const permision = { isIos, requestAndroidPermission, gotoAppPermissionSetting: openPermissionSettings }
