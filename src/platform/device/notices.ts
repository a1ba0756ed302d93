import { topic } from '../events'
import { modal } from '../feedback'
import { offerNotice } from '../offers'
import { expectTap } from '../pages/address'

/** What a push or a notice carries: the path of the page to open, with its query. */
export type NoticeTarget = string

/** Somebody tapped a push or a notice of the phone. */
export const noticeTapped = topic<Notice>('noticeTapped')
/** A push came while the app was open. */
export const pushArrived = topic<Notice>('pushArrived')

/** How the push service knows this phone. A browser has none: "0". */
export const pushClientId = async () => '0'

export interface Notice {
  title: string
  text: string
  target: NoticeTarget
}

navigator.serviceWorker?.addEventListener('message', ({ data }: MessageEvent<Notice>) =>
  noticeTapped.emit(data),
)

/** Shows a notice of the phone's own; where that isn't allowed, it waits in the app. */
export async function notify({ title, text, target }: Notice) {
  try {
    // Phones take notices from the worker alone: it is there to hear the tap when the app is closed.
    const worker = await navigator.serviceWorker.getRegistration()
    expectTap(target)
    await worker!.showNotification(title, { body: text, icon: '/static/icon/app-192.png', data: target })
  } catch {
    offerNotice({ title, text, page: target })
  }
}

/** Takes the notices away that still stand on the phone. */
export async function clearNotices() {
  const worker = await navigator.serviceWorker?.getRegistration()
  for (const notice of (await worker?.getNotifications()) ?? []) notice.close()
}

/** Asks whether the phone may show notices, unless that is settled. */
export async function offerNotices(): Promise<void> {
  if (!('Notification' in window) || Notification.permission !== 'default') return
  await modal({
    title: '开启消息通知',
    content: '有新消息、报警或待办时提醒我',
    cancelText: '以后再说',
    confirmText: '开启',
    // An iPhone asks only within a tap.
    confirm: () => Notification.requestPermission(),
  })
}

/** A push has come. While the app is in the background, the phone shows it. */
export function receivePush(push: Notice) {
  if (document.hidden) void notify(push)
  else pushArrived.emit(push)
}
