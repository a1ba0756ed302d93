import { getCurrentScope, hasInjectionContext, onScopeDispose, shallowReactive, shallowRef } from 'vue'
import { whyOf } from '@/functions/modals'
import { modal, toast } from '@/platform/feedback'
import { goesOn } from '@/platform/leaving'
import { CalledOff, isCalledOff, isLost } from '@/platform/network'
import { isInPage, push, refreshPages, usePage, type OpenPage } from '@/platform/pages'
import { thisLogin } from '@/session'
import { arrive, letterOf, type Letter } from './letters'

export interface Submit<A extends unknown[]> {
  /** For the button's `loading`. */
  readonly busy: boolean
  /** The same, but not while another one sends what it would send. */
  readonly runs: boolean
  /** What it sends. It is on its way from the tap on, and nobody changes or sends it until that has ended. */
  letter?: Letter
  /** Looks the form over before it goes out, and may hold it back. */
  check?: () => Promise<boolean>
  /** Tells whether it was done. A call while another runs does nothing. */
  run(...args: A): Promise<boolean>
}

interface Kind {
  /** Where the person sees whether it was done, such as "我的项目". They are sent there when the reply is lost. */
  seenIn?: string
  /** Its path, where nothing else leads there. */
  seenAt?: string
  /** Done twice it does no more than once, so it can just be tried again. */
  harmless?: boolean
  /** Finds out whether the last one, whose reply was lost, was done all the same. Then it isn't sent again. */
  isDone?: () => Promise<boolean>
  /** Asks whether the person is sure. Until then, nothing has gone out. */
  isSure?: () => Promise<boolean>
}

/** Tells why something failed. `waits`: the person has left, and what they filled in is there for them. */
async function tell(failure: unknown, { seenIn, seenAt, harmless }: Kind, waits: boolean) {
  if (isCalledOff(failure)) return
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
  } else if (waits) {
    await modal({
      title: '没有提交成功',
      content: `${whyOf(failure)}\n内容还在，重新打开就能提交。`,
      confirmText: '知道了',
      showCancel: false,
    })
  } else toast(whyOf(failure))
}

/** Sees whether the person leaves a page before something is done, and tells them that it goes on. */
function watchLeaving(page: OpenPage | undefined, isWorthAWord: () => boolean) {
  const same = thisLogin()
  let timer: ReturnType<typeof setTimeout> | undefined
  const way = { isLeft: false, end: () => (stop?.(), clearTimeout(timer)) }
  // A page that closes itself ends right after it; one that is left goes on.
  const stop = page?.on('unload', () => {
    timer = setTimeout(() => {
      way.isLeft = same()
      if (way.isLeft && isWorthAWord()) toast(goesOn)
    })
  })
  return way
}

/** Sends a letter. When the app ends meanwhile, nobody knows whether it has arrived. */
async function send(letter: Letter, act: () => unknown, { seenIn, seenAt, isDone, harmless }: Kind) {
  // Its state is what stores it.
  Object.assign(letter, { seenIn, seenAt, findsOut: !!isDone, state: harmless ? 'typed' : 'unknown' })
  try {
    return await act()
  } catch (failure) {
    if (!isLost(failure)) letter.state = 'typed'
    throw failure
  }
}

/**
 * Something that must not happen twice: saving, sending, deleting. A refusal is shown in the server's words. What
 * follows a success (a notice, the way back) belongs inside; what waits for the person is a function that `act`
 * answers with, as what was written is done with by then.
 */
export function useSubmit<A extends unknown[]>(act: (...args: A) => unknown, kind: Kind = {}): Submit<A> {
  const page = hasInjectionContext() && isInPage() ? usePage() : undefined
  const runs = shallowRef(false)
  let isGone = false
  if (getCurrentScope()) onScopeDispose(() => (isGone = true))

  async function deliver(letter: Letter | undefined, args: A) {
    if (submit.check && !(await submit.check())) throw new CalledOff()
    if (letter?.state === 'unknown' && (await kind.isDone?.())) {
      toast('上次已经提交成功')
      return refreshPages()
    }
    if (kind.isSure && !(await kind.isSure())) throw new CalledOff()
    return letter ? send(letter, () => act(...args), kind) : act(...args)
  }

  const submit: Submit<A> = shallowReactive({
    get runs() {
      return runs.value
    },
    get busy() {
      return runs.value || !!submit.letter?.isOnItsWay
    },
    async run(...args) {
      if (submit.busy) return false
      const { letter } = submit
      if (letter?.state === 'unknown' && letter.ask && !kind.isDone) {
        await letter.ask()
        return false
      }
      const leaving = watchLeaving(page, () => !!(letter?.data || kind.seenIn))
      runs.value = true
      if (letter) letter.isOnItsWay = true
      try {
        const next = await deliver(letter, args)
        if (letter) arrive(letter)
        if (leaving.isLeft) refreshPages()
        if (typeof next === 'function') await next()
        return true
      } catch (failure) {
        if (letter) letter.isOnItsWay = false
        void tell(failure, kind, isGone && !!letter?.data)
        return false
      } finally {
        leaving.end()
        runs.value = false
      }
    },
  })
  return submit
}

/** `useSubmit` for what the page has written, where no `FormFrame` sends it. */
export function useSend<A extends unknown[]>(act: (...args: A) => unknown, kind?: Kind): Submit<A> {
  const submit = useSubmit(act, kind)
  submit.letter = letterOf(usePage())
  return submit
}
