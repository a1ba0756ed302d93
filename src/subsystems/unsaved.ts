import { offerNotice } from '@/platform/offers'
import { unsentThings } from '@/session'
import type { Subsystem } from '@/start'

/**
 * Words wait on the phone since the app was closed: tells of them, and a tap opens the page that saves them. Whoever
 * puts the notice aside keeps them, and is told again at the next start.
 */
function offerUnsaved() {
  for (const { words = '', page } of unsentThings())
    if (page) offerNotice({ title: '您写的内容还没有保存', text: words, page })
}

export default { start: offerUnsaved, login: offerUnsaved } satisfies Subsystem
