export const isIos = /iPhone|iPad|iPod/.test(navigator.userAgent)

/** Hands a number to the phone's dialler. */
export function dial(number: string) {
  const digits = number.replace(/[^\d+*#]/g, '')
  if (digits) location.href = `tel:${encodeURIComponent(digits)}`
}

/** Opens a web page in the phone's browser. Tells whether it is one: nothing but http and https opens. */
export function openAddress(address: string): boolean {
  if (!/^https?:\/\//i.test(address)) return false
  window.open(address, '_blank', 'noopener,noreferrer')
  return true
}

export function vibrate(length: 'short' | 'long' = 'short') {
  navigator.vibrate?.(length === 'short' ? 20 : 400)
}

/** Puts a text on the clipboard, also where the browser guards it. Rejects when that fails. */
export async function copyText(text: string): Promise<void> {
  if (navigator.clipboard) return navigator.clipboard.writeText(text)
  const field = document.createElement('textarea')
  field.value = text
  field.style.position = 'fixed'
  field.style.opacity = '0'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  if (!copied) throw new Error('复制失败')
}

/** Turns the screen and holds it there. Tells whether the phone took it. */
export async function lockOrientation(to: 'portrait' | 'landscape' | 'any'): Promise<boolean> {
  // No type description knows `lock`, because some browsers don't.
  const orientation = screen.orientation as ScreenOrientation & { lock?: (to: string) => Promise<void> }
  if (!orientation?.lock) return false
  const lock = () =>
    orientation.lock!(to).then(
      () => true,
      () => false,
    )
  try {
    if (to !== 'landscape' && document.fullscreenElement) await document.exitFullscreen()
    if (await lock()) return true
    if (to !== 'landscape' || !matchMedia('(pointer: coarse)').matches) return false
    // Outside an installed app, a phone turns only what fills its screen.
    await document.documentElement.requestFullscreen()
    if (await lock()) return true
    await document.exitFullscreen()
  } catch {
    // No full screen without a tap.
  }
  return false
}

/** The number on the app's icon; 0 takes it away. Not every phone has one. */
export function setBadge(count: number) {
  const phone: Partial<Pick<Navigator, 'setAppBadge'>> = navigator
  phone.setAppBadge?.(count).catch(() => undefined)
}
