import { shallowReactive } from 'vue'
import { isAsking, toast } from '@/platform/feedback'
import { goesOn } from '@/platform/leaving'
import { writing } from '@/platform/network'
import { refreshPages, type OpenPage } from '@/platform/pages'
import { thisLogin } from '@/session'

/** What a page has sent and has no reply to. Until there is one, its forms stay on the phone when it closes. */
interface Outgoing {
  /** So many calls are under way. */
  busy: number
  /** Something may have been done, or not: where the person sees that, or an empty text. */
  doubt: string | undefined
  /** What to do with each form of the closed page, now that it is known whether something was done. */
  left: ((done: boolean) => void)[]
}

const pages = new WeakMap<OpenPage, Outgoing>()

export function outgoingOf(page: OpenPage): Outgoing {
  const known = pages.get(page) ?? shallowReactive<Outgoing>({ busy: 0, doubt: undefined, left: [] })
  pages.set(page, known)
  return known
}

/** "nothing": it never left the phone. "unknown": the reply was lost. */
export type Outcome = 'done' | 'refused' | 'nothing' | 'unknown'

/**
 * A page sends something; the answer is to be called with the outcome. Whoever leaves meanwhile is told that it goes on,
 * and the page on which they then stand asks anew. Without `seenIn` it may be done twice, so nobody needs to look.
 * The outcome's answer: the person has left, and what they filled in waits for them.
 */
export function sendFrom(page: OpenPage, seenIn?: string): (outcome: Outcome) => boolean {
  const own = outgoingOf(page)
  const before = own.doubt
  const same = thisLogin()
  let ended = false
  let left = false

  own.busy++
  // Whoever is still asked "are you sure" has sent nothing; what other pages send meanwhile isn't theirs.
  const release = writing.on(() => {
    if (seenIn !== undefined && !isAsking()) own.doubt = seenIn
  })
  const stop = page.on('unload', () =>
    // A page that closes itself ends right after it; one that is left goes on.
    setTimeout(() => {
      left = !ended && same()
      if (left && (seenIn !== undefined || own.left.length)) toast(goesOn)
    }),
  )

  return (outcome) => {
    ended = true
    stop()
    release()
    own.busy--
    if (seenIn !== undefined)
      own.doubt = { unknown: seenIn, nothing: before, done: undefined, refused: undefined }[outcome]
    // What may be done twice was perhaps only a look at something, and the form is still to be sent.
    const isSent = outcome === 'done' && !(left && seenIn === undefined)
    const forms = own.left.splice(0)
    for (const settle of forms) settle(isSent)
    if (left && outcome === 'done') refreshPages()
    return left && forms.length > 0
  }
}
