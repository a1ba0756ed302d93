import { push } from '@/platform/pages'

/** Opens the chat of a conversation, above the page or with `redirect` in its place. */
export const openChat = (dialogId: number | string, open = push) =>
  open('/pages/news/DialogWrapper/index', {
    data: { dialogId, msgId: 0, autoFocus: false, location: 'modal', isChildComponent: false },
  })
