import { topic } from '../events'
import { toast } from '../feedback'

/** What a push or a notice carries: the path of the page to open, with its query. */
export type NoticeTarget = string

/** Somebody tapped a push or a notice of the phone. */
export const noticeTapped = topic<NoticeTarget>('noticeTapped')
/** A push came while the app was open. */
export const pushArrived = topic<Notice>('pushArrived')

/** How the push service knows this phone. A browser has none: "0". */
export const pushClientId = async () => '0'

export interface Notice {
  title: string
  text: string
  target: NoticeTarget
}

/** Shows a notice of the phone's own; where that isn't allowed, a short one in the app. */
export function notify(notice: Notice) {
  try {
    if (Notification.permission !== 'granted') throw new Error('not allowed')
    const shown = new Notification(notice.title, { body: notice.text })
    shown.onclick = () => {
      window.focus()
      shown.close()
      noticeTapped.emit(notice.target)
    }
  } catch {
    // Phones' browsers have the class and refuse to make one.
    toast(`${notice.title}：${notice.text}`)
  }
}

/** A push has come. While the app is in the background, the phone shows it. */
export function receivePush(push: Notice) {
  if (document.hidden) notify(push)
  else pushArrived.emit(push)
}
