import { getCurrentScope, hasInjectionContext, onScopeDispose, shallowRef } from 'vue'
import { whyOf } from '@/functions/modals'
import { cloneJSON } from '@/functions/values'
import { modal, toast } from '@/platform/feedback'
import { goesOn } from '@/platform/leaving'
import { CalledOff, isCalledOff, isLost } from '@/platform/network'
import { isInPage, push, refreshPages, usePage, type OpenPage } from '@/platform/pages'
import { thisLogin } from '@/session'
import { arrive, changedSince, isChangedSince, letterOf, sentIn, type Letter } from './letters'

export interface Submit<A extends unknown[]> {
  /** For the button's `loading`: a tap does nothing now. */
  readonly busy: boolean
  /** It does its work itself. It can be `busy` without that: a button beside it, or a page that was left, sends its letter. */
  readonly runs: boolean
  /** Tells whether it was done. A call while another runs does nothing. */
  run(...args: A): Promise<boolean>
}

/** Sends a letter. What looks it over first may hold it back. */
export interface Sending extends Submit<[check?: () => Promise<boolean>]> {
  readonly letter: Letter
}

interface Kind {
  /** Where the person sees whether it was done, such as "我的项目". They are sent there when the reply is lost. */
  seenIn?: string
  /** Its path, where nothing else leads there. */
  seenAt?: string
  /** Done twice it does no more than once, so it can just be tried again. */
  harmless?: boolean
}

interface LetterKind<Form> extends Kind {
  /** What it sends; without it, what the page has written. Nobody else changes or sends that until it has ended. */
  letter?: Letter
  /**
   * Finds out whether what was `sent`, and whose reply was lost, has arrived all the same. Then it isn't sent again, and
   * what this answers with may follow.
   */
  isDone?: (sent: Partial<Form>) => Promise<boolean | (() => unknown)>
  /** Asks whether the person is sure. Until then, nothing has gone out. */
  isSure?: () => Promise<boolean>
}

/** Tells why something failed. `left` is the letter of whoever has left: they hear that it still waits, and why. */
async function tell(failure: unknown, { seenIn, seenAt, harmless }: Kind, left: Letter | false | undefined) {
  if (isCalledOff(failure) && !left) return
  if (isLost(failure) && !harmless) {
    const { confirmed } = await modal({
      title: '没有收到答复',
      content: `网络不稳定，操作可能已经成功。请先${seenIn ? `到“${seenIn}”` : ''}查看，没有成功再重试。`,
      cancelText: '知道了',
      confirmText: seenAt ? '去查看' : '知道了',
      showCancel: !!seenAt,
    })
    // Wherever they look, they find what the server has now.
    refreshPages('正在刷新...')
    if (confirmed && seenAt) push(seenAt)
  } else if (left) {
    const lines = [whyOf(failure, ''), left.data && '您填写的内容还在。', '重新打开就能提交。']
    await modal({
      title: '没有提交成功',
      content: lines.filter(Boolean).join('\n'),
      confirmText: '知道了',
      showCancel: false,
    })
  } else if (failure === changedSince) {
    // A second tap in a hurry must not send it anew.
    await modal({ content: changedSince, confirmText: '知道了', showCancel: false })
  } else toast(whyOf(failure))
}

/** Sees whether the person leaves a page before something is done, and tells them that it goes on. */
function watchLeaving(page: OpenPage | undefined, isWorthAWord: () => boolean) {
  const same = thisLogin()
  let timer: ReturnType<typeof setTimeout> | undefined
  const way = { isClosed: () => false, isLeft: false, end: () => (stop?.(), clearTimeout(timer)) }
  // A page that closes itself ends right after it; one that is left goes on.
  const stop = page?.on('unload', () => {
    // With their login, nobody waits for a word.
    way.isClosed = same
    timer = setTimeout(() => {
      way.isLeft = same()
      if (way.isLeft && isWorthAWord()) toast(goesOn)
    })
  })
  return way
}

/** Sends a letter, unless it has arrived before. When the app ends meanwhile, nobody knows whether it has. */
async function deliver<Form>(letter: Letter, act: () => unknown, kind: LetterKind<Form>) {
  const { harmless, isDone, isSure } = kind
  const done = letter.state === 'unknown' && (await isDone?.(sentIn(letter)))
  if (done) {
    refreshPages()
    if (!isChangedSince(letter)) {
      toast('上次已经提交成功')
      return done
    }
    letter.state = 'typed'
    // Whether that goes out as another one, the person decides.
    throw changedSince
  }
  if (isSure && !(await isSure())) throw new CalledOff()
  const sent = letter.data && cloneJSON(letter.data)
  Object.assign(letter, { sent, findsOut: !!isDone, state: harmless ? 'typed' : 'unknown' })
  try {
    return await act()
  } catch (failure) {
    if (!isLost(failure)) letter.state = 'typed'
    throw failure
  }
}

/** Does one thing at a time, and tells how it ended. */
function useOnce<A extends unknown[]>(act: (...args: A) => unknown, kind: Kind, letter?: Letter): Submit<A> {
  const page = hasInjectionContext() && isInPage() ? usePage() : undefined
  const runs = shallowRef(false)
  let isGone = false
  if (getCurrentScope()) onScopeDispose(() => (isGone = true))

  const submit: Submit<A> = {
    get runs() {
      return runs.value
    },
    get busy() {
      return runs.value || !!letter?.isOnItsWay
    },
    async run(...args) {
      if (submit.busy) return false
      if (letter?.state === 'unknown' && !letter.findsOut && letter.ask) {
        await letter.ask()
        return false
      }
      const leaving = watchLeaving(page, () => !!(letter?.data || kind.seenIn))
      runs.value = true
      if (letter) letter.isOnItsWay = true
      try {
        const next = await act(...args)
        if (letter) arrive(letter, page)
        if (leaving.isLeft) refreshPages()
        if (typeof next === 'function') await next()
        return true
      } catch (failure) {
        if (letter) letter.isOnItsWay = false
        // A form is gone when the person has left, but also when it has found a colleague's changes: it calls the sending off
        // then and opens anew with them, and the person is still there unless their page has closed.
        const hasLeft = isCalledOff(failure) ? leaving.isClosed() : isGone
        void tell(failure, kind, hasLeft && letter)
        return false
      } finally {
        leaving.end()
        runs.value = false
      }
    },
  }
  return submit
}

/**
 * Something that must not happen twice: saving, deleting. A refusal is shown in the server's words. What follows a
 * success (a notice, the way back) belongs inside; what waits for the person is a function that `act` answers with, as
 * what was written is done with by then.
 */
export const useSubmit = <A extends unknown[]>(act: (...args: A) => unknown, kind: Kind = {}) =>
  useOnce(act, kind)

/** The same for what was written. It is on its way from the tap on, also while a `check` looks it over. */
export function useSend<Form>(act: () => unknown, kind: LetterKind<Form> = {}): Sending {
  const { seenIn, seenAt } = kind
  const letter = Object.assign(kind.letter ?? letterOf(usePage()), { seenIn, seenAt })
  const send = async (check?: () => Promise<boolean>) => {
    if (check && !(await check())) throw new CalledOff()
    return deliver(letter, act, kind)
  }
  return Object.assign(useOnce(send, kind, letter), { letter })
}
