import { topic } from '../events'
import { modal } from '../feedback'

/** granted, refused for this time, or refused for good */
export type PermissionAnswer = 'granted' | 'refused' | 'blocked'

/** The person is being asked for these permissions. */
export const permissionAsked = topic<readonly string[]>('permissionAsked')
/** They have answered, whatever it was. */
export const permissionAnswered = topic('permissionAnswered')

/** Asking once is all it takes: the browser remembers the answer. */
const openMedia = (constraints: MediaStreamConstraints) => async () => {
  const stream = await media().getUserMedia(constraints)
  stream.getTracks().forEach((track) => track.stop())
}

interface Guard {
  /** What the browser calls it. */
  name: string
  ask: () => Promise<unknown>
}

const askPosition = () =>
  new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject))

async function askNotices() {
  if ((await Notification.requestPermission()) !== 'granted') throw new DOMException('', 'NotAllowedError')
}

/** What a browser guards. All else counts as granted. */
const guards: Record<string, Guard> = {
  'android.permission.CAMERA': { name: 'camera', ask: openMedia({ video: true }) },
  'android.permission.RECORD_AUDIO': { name: 'microphone', ask: openMedia({ audio: true }) },
  'android.permission.ACCESS_FINE_LOCATION': { name: 'geolocation', ask: askPosition },
  'android.permission.ACCESS_COARSE_LOCATION': { name: 'geolocation', ask: askPosition },
  'android.permission.POST_NOTIFICATIONS': {
    name: 'notifications',
    ask: askNotices,
  },
}

/** Over plain http a browser withholds what it guards, without asking anyone. */
export function needSafeConnection() {
  if (!window.isSecureContext) throw new Error('浏览器只在安全连接（https）下开放摄像头、麦克风和定位')
}

/** Camera and microphone, or a sentence that says why there are none. */
export function media(): MediaDevices {
  needSafeConnection()
  if (navigator.mediaDevices) return navigator.mediaDevices
  throw new Error('这个浏览器不支持直接使用摄像头和麦克风')
}

async function stateOf(permission: string): Promise<PermissionState> {
  const guard = guards[permission]
  if (!guard) return 'granted'
  try {
    return (await navigator.permissions.query({ name: guard.name as PermissionName })).state
  } catch {
    // A browser that doesn't tell will ask.
    return 'prompt'
  }
}

/** Does what makes the phone ask for permissions, and announces the question while it stands. */
export async function whileAsking<T>(permissions: readonly string[], work: () => Promise<T>): Promise<T> {
  const states = await Promise.all(permissions.map(stateOf))
  const open = permissions.filter((_, index) => states[index] === 'prompt')
  if (!open.length) return work()
  permissionAsked.emit(open)
  try {
    return await work()
  } finally {
    permissionAnswered.emit()
  }
}

const isRefusal = (failure: unknown) =>
  failure instanceof DOMException
    ? failure.name === 'NotAllowedError'
    : (failure as GeolocationPositionError).code === 1

/** Asks for a permission by its Android name. Rejects when the phone can't even ask. */
export async function requestPermission(permission: string): Promise<PermissionAnswer> {
  const guard = guards[permission]
  if (!guard) return 'granted'
  needSafeConnection()
  const before = await stateOf(permission)
  if (before === 'granted') return 'granted'
  if (before === 'denied') return 'blocked'
  try {
    await whileAsking([permission], guard.ask)
    return 'granted'
  } catch (failure) {
    const after = await stateOf(permission)
    // The phone may be allowed to tell its place and yet not find it.
    if (after === 'granted') return 'granted'
    if (!isRefusal(failure)) throw failure
    return after === 'denied' ? 'blocked' : 'refused'
  }
}

/** Leads to where the app's permissions are switched on. A browser opens that place for nobody but the person. */
export async function openPermissionSettings(): Promise<void> {
  await modal({
    title: '打开权限',
    content: '点一下浏览器地址栏旁的图标，在“权限”或“网站设置”中选择“允许”，然后重新打开本页。',
    showCancel: false,
    confirmText: '知道了',
  })
}
