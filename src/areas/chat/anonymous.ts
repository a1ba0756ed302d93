import { messageSuccess, modalInput, modalWarning } from '@/functions/modals'
import type { DialogRecord } from '@/store/modules/plan'
import { sendAnonymous } from '@/store/modules/plan/api/messages'

/** Writes to the other of a chat of two without a name. The text stays until it was sent. */
export function sendAnonymously({ type, bot, dialogUser }: Partial<DialogRecord> = {}) {
  if (type !== 'user' || bot) return modalWarning('匿名消息仅允许发送给个人')
  return modalInput({
    title: '发送匿名消息',
    placeholder: '匿名消息将通过匿名消息（机器人）发送给对方，不会记录你的任何身份信息',
    okText: '匿名发送',
    inputProps: { rows: 4, maxlength: 2000 },
    check: (text) => (text.trim() ? undefined : '请输入消息内容'),
    onOk(text) {
      return sendAnonymous({ userId: dialogUser?.userId, text }).then(({ msg }) => messageSuccess(msg))
    },
  })
}
