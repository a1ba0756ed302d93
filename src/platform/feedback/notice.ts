import { shallowRef } from 'vue'

export interface NoticeOptions {
  icon?: 'success' | 'error'
  /** How long a toast stands, in milliseconds. */
  duration?: number
  /** Keeps the pages below from being tapped meanwhile. */
  mask?: boolean
}

interface Notice extends NoticeOptions {
  text: string
  loading?: boolean
}

/** The one slot that toast and loading share. */
export const notice = shallowRef<Notice>()

let end: ReturnType<typeof setTimeout> | undefined

function show(next: Notice | undefined) {
  clearTimeout(end)
  notice.value = next
}

/** A short notice that goes by itself. */
export function toast(text: string, options: NoticeOptions = {}) {
  show({ ...options, text })
  end = setTimeout(() => show(undefined), options.duration ?? 3000)
}

/** Ends a toast before its time. A loading notice stays. */
export const endToast = () => notice.value?.loading || show(undefined)

/** Stands until `hideLoading`, or until a toast takes its place. */
export function showLoading(text = '加载中', options: Pick<NoticeOptions, 'mask'> = {}) {
  show({ ...options, text, loading: true })
}

/** Ends the loading notice. A toast that came after it stays. */
export function hideLoading() {
  if (notice.value?.loading) show(undefined)
}

/**
 * Shows a loading notice until something is done: `await whileLoading(save(form), '保存中...')`. It ends no other
 * notice, however late that is.
 */
export function whileLoading<T>(
  work: Promise<T>,
  text?: string,
  options?: Pick<NoticeOptions, 'mask'>,
): Promise<T> {
  showLoading(text, options)
  const own = notice.value
  return work.finally(() => notice.value === own && show(undefined))
}
