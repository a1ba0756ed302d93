import { watch } from 'vue'
import { actionSheet } from '@/platform/feedback'
import { push, redirect, topPage, type OpenPage } from '@/platform/pages'
import type { KeyValueStore } from '@/platform/storage'
import { nextOf, personal, unsentOf, type Unsent } from '@/session'

/*
 * A letter is what a page or a sheet has written, until a server has taken it. `draft.ts` and `sheetDraft.ts` fill it in,
 * `submit.ts` sends it. Whoever leaves meanwhile finds it again when it doesn't arrive.
 */

export interface Letter<T = unknown> extends Unsent<T> {
  /** Asks what has become of it after its reply was lost. As long as nobody has answered, it isn't sent again. */
  ask?: () => Promise<void>
}

/** What stands in the letter of a page, by the name of the part. */
export type Parts = Record<string, { form: unknown; stays?: boolean }>

export interface LetterPlace {
  /** `runStorage` for what is about somebody else. Passwords don't belong into any. */
  store?: KeyValueStore
  /** Whom or what it is about, such as a record's id, where that isn't the current project and the page's query. */
  of?: string
  /** It makes something new: the next one can be written while this one is on its way. */
  another?: boolean
}

const letters = new WeakMap<OpenPage, Letter<Parts>>()

/** Its question was put off: this once, something else is begun. */
let putOff: Letter<Parts> | undefined

/** What a page writes. The first one who asks says what that is about, and where it lies. */
export function letterOf(page: OpenPage, { of, store, another }: LetterPlace = {}): Letter<Parts> {
  const known = letters.get(page)
  if (known) return known
  const project = personal.get<{ projectId: string }>('defaultProject')?.projectId ?? ''
  const about = `${page.route}?${of ?? `${page.queryText} in ${project}`}`
  const letter: Letter<Parts> = another ? nextOf(about, store, putOff) : unsentOf(about, store)
  putOff = undefined
  letters.set(page, letter)
  letter.ask = () => askAbout(letter, page, another)
  if (letter.isOnItsWay) reopenLater(letter, page)
  // Nothing was written that could wait.
  else if (!letter.data && !letter.findsOut) letter.state = 'typed'
  else if (letter.state === 'unknown' && (another || !letter.findsOut)) void letter.ask()
  return letter
}

/** The server has taken it. A text that stays is emptied by whoever sends it. */
export function arrive(letter: Letter) {
  const staying = Object.entries((letter.data ?? {}) as Parts).filter(([, part]) => part?.stays)
  const data = staying.length ? Object.fromEntries(staying) : undefined
  Object.assign(letter, { data, state: 'typed', isOnItsWay: false })
}

const reopen = (page: OpenPage) => redirect(`/${page.route}?${page.queryText}`)

async function askAbout(letter: Letter, page: OpenPage, another = false) {
  const { seenIn, seenAt } = letter
  const look = () => {
    const stop: () => void = page.on('show', () => (stop(), void letter.ask?.()))
    push(seenAt!)
  }
  const answers: [name: string, act: () => unknown, isOffered?: boolean][] = [
    ['去查看', look, !!seenAt],
    ['没有成功，继续填写', () => letter.findsOut || (letter.state = 'typed')],
    ['已经成功，清空内容', () => (Object.assign(letter, { state: 'typed', data: undefined }), reopen(page))],
    ['稍后处理，先填写新的', () => ((putOff = letter as Letter<Parts>), reopen(page)), another],
  ]
  const offered = answers.filter(([, , isOffered = true]) => isOffered)
  const choice = await actionSheet({
    title: `上次提交没有收到答复，请先${seenIn ? `到“${seenIn}”` : ''}查看`,
    actions: offered.map(([name]) => ({ name })),
  })
  if (choice !== undefined) offered[choice]?.[1]()
}

/** It is still sent from a page that was left. Once it has arrived, whoever looks at it here begins anew. */
function reopenLater(letter: Letter, page: OpenPage) {
  const stop = watch(
    () => letter.isOnItsWay,
    () => {
      stop()
      // Why it didn't arrive has been told.
      if (letter.data) return
      if (topPage() === page) reopen(page)
      else page.on('show', () => reopen(page))
    },
  )
}
