import { push } from '@/platform/pages'

/** Opens the chat of a conversation. */
export const openChat = (dialogId: number | string) =>
  push('/pages/news/DialogWrapper/index', {
    data: { dialogId, msgId: 0, autoFocus: false, location: 'modal', isChildComponent: false },
  })
