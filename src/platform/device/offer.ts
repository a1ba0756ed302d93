import { modal } from '../feedback'

/**
 * Opens the phone's list of apps for something, where it can also be saved. Tells whether one took it. The list opens
 * only within a tap: when that was too long ago, another one is asked for.
 */
export async function offerToApps(data: ShareData): Promise<boolean> {
  let taken = false
  const offer = async () => {
    try {
      await navigator.share(data)
      taken = true
    } catch (failure) {
      // Whoever closes the list has changed their mind.
      if ((failure as Error).name !== 'AbortError') throw failure
    }
  }
  try {
    await offer()
  } catch (failure) {
    if ((failure as Error).name !== 'NotAllowedError') throw failure
    await modal({
      title: '文件已准备好',
      content: '请选择保存或发送的方式',
      confirmText: '选择',
      confirm: offer,
    })
  }
  return taken
}
