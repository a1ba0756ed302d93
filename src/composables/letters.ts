import { isSame } from '@/functions/values'
import { actionSheet, toast } from '@/platform/feedback'
import {
  closePage,
  isOpen,
  livingPages,
  push,
  redirect,
  refreshPages,
  topPage,
  usePage,
  type OpenPage,
} from '@/platform/pages'
import type { KeyValueStore } from '@/platform/storage'
import { personal, unsentOf, waitingLike, type Unsent } from '@/session'

/*
 * A letter is what a page or a sheet has written, until a server has taken it. `draft.ts` and `sheetDraft.ts` fill it in,
 * `submit.ts` sends it. Whoever leaves meanwhile finds it again when it doesn't arrive.
 */

export interface Letter<T = unknown> extends Unsent<T> {
  /** Asks what has become of it after its reply was lost. As long as nobody has answered, it isn't sent again. */
  ask?: () => Promise<void>
}

/** What stands in the letter of a page, by the name of the part. Nobody has written what the form fills in `byItself`. */
export type Parts = Record<string, { form: unknown; stays?: boolean; byItself?: readonly string[] }>

export interface LetterPlace {
  /** `runStorage` for what is about somebody else. Passwords don't belong into any. */
  store?: KeyValueStore
  /** Whom or what it is about, such as a record's id, where that isn't the current project and the page's query. */
  of?: string
  /** It makes something new: the next one can be written while this one is on its way. */
  another?: boolean
}

/** A page that only has parts, such as the board of a plan, says no place. */
const letters = new WeakMap<OpenPage, { letter: Letter<Parts>; place?: LetterPlace }>()

/**
 * What a page writes. Its main form is the first to ask, and says where that lies. Something new has a letter of its own
 * for each page, also when that comes back after a restart of the app; whoever opens the next one gets what waits.
 */
export function letterOf(page: OpenPage, place?: LetterPlace): Letter<Parts> {
  const { letter, place: known } = letters.get(page) ?? begin(page, place, !page.isBack)
  const isSaid = Object.entries(place ?? {}).every(
    ([name, value]) => value === known?.[name as keyof LetterPlace],
  )
  // Else an ID number could come to lie where it must not.
  if (!isSaid) throw new Error(`${page.route} has begun to write before its main form said where that lies`)
  return letter
}

function begin(page: OpenPage, place: LetterPlace | undefined, takesOver: boolean) {
  const { of, store, another } = place ?? {}
  const project = personal.get<{ projectId: string }>('defaultProject')?.projectId ?? ''
  const about = `${page.route}?${of ?? `${page.queryText} in ${project}`}`
  const waiting = another && takesOver ? waitingLike<Parts>(about, isOpen, store) : []
  // First what was refused or left half-written, then what may have arrived.
  const left = waiting.find(({ state }) => state === 'typed') ?? waiting[0]
  const letter: Letter<Parts> = unsentOf(another ? `${about} #${page.id}` : about, store)
  if (left) {
    Object.assign(letter, left)
    left.data = undefined
  }
  const begun = { letter, place }
  letters.set(page, begun)
  letter.ask = () => askAbout(letter, page, place)
  if (letter.isOnItsWay) return begun
  // Nothing was written that could wait.
  if (!letter.data && !letter.findsOut) letter.state = 'typed'
  else if (letter.state === 'unknown' && (another || !letter.findsOut)) void letter.ask()
  return begun
}

/** What stood in the main form of its page when it went out. Earlier versions of the app didn't keep that. */
export const sentIn = <Form>({ sent, data }: Letter) =>
  (((sent ?? data) as Parts | undefined)?.['']?.form ?? {}) as Partial<Form>

export const changedSince = '上次已经提交成功，后来修改的内容没有提交'
/** What people have written of it. */
const writtenIn = (parts: unknown) =>
  Object.entries((parts ?? {}) as Parts).map(([part, { form, byItself }]) => {
    if (!byItself) return [part, form]
    const fields = Object.entries(form as object).filter(([field]) => !byItself.includes(field))
    return [part, Object.fromEntries(fields)]
  })
export const isChangedSince = ({ sent, data }: Letter) =>
  sent !== undefined && !isSame(writtenIn(sent), writtenIn(data))

/** Its matter is in another turn, such as the state of an inspection: what was sent for the last one has arrived. */
export function turnTo(letter: Letter, round: string) {
  if (letter.round === round) return
  if (letter.state === 'unknown') {
    if (isChangedSince(letter)) toast(changedSince)
    Object.assign(letter, { data: undefined, state: 'typed' })
  }
  letter.round = round
}

/** The server has taken what the `sender` had sent. A text that stays is emptied there. */
export function arrive(letter: Letter, sender?: OpenPage) {
  const staying = Object.entries((letter.data ?? {}) as Parts).filter(([, part]) => part?.stays)
  const data = staying.length ? Object.fromEntries(staying) : undefined
  Object.assign(letter, { data, state: 'typed', isOnItsWay: false })
  goOn(letter, sender)
}

const reopen = (page: OpenPage) => redirect(`/${page.route}?${page.queryText}`)

/** How many pages close with a form, itself among them. */
const closings = new WeakMap<OpenPage, number>()

/**
 * For a form whose success also closes pages below it, since they only led there or show how things were: returns what does
 * that. They close as well when the success is known only later.
 */
export function useClosing(pages: number): () => void {
  const page = usePage()
  closings.set(page, pages)
  return () => closePage(page, pages)
}

/**
 * What every page in which a letter stands does once it is known to have arrived; its `sender` does so by itself. It closes,
 * as after every save: what it says may be how things were before. Whoever makes something new gets an empty form, and a
 * page that only has parts is there for more.
 */
function goOn(letter: Letter, sender?: OpenPage) {
  for (const page of livingPages.value) {
    const { letter: own, place } = letters.get(page) ?? {}
    if (own !== letter || page === sender) continue
    if (place && !place.another) closePage(page, closings.get(page))
    else if (topPage() === page) reopen(page)
    else page.on('show', () => reopen(page))
  }
}

async function askAbout(letter: Letter, page: OpenPage, place: LetterPlace | undefined) {
  const { seenIn, seenAt } = letter
  const look = () => {
    const stop: () => void = page.on('show', () => {
      stop()
      // They may have opened it once more there, and answered.
      if (letter.state === 'unknown' && !letter.isOnItsWay) void letter.ask?.()
    })
    push(seenAt!)
  }
  const hasArrived = () => {
    Object.assign(letter, { state: 'typed', data: undefined })
    refreshPages()
    goOn(letter)
  }
  const beginAnew = () => {
    const next = reopen(page)
    if (next) begin(next, place, false)
  }
  const answers: [name: string, act: () => unknown, isOffered?: boolean][] = [
    ['去查看', look, !!seenAt],
    ['没有成功，继续填写', () => letter.findsOut || (letter.state = 'typed')],
    ['已经成功，清空内容', hasArrived],
    ['稍后处理，先填写新的', beginAnew, !!place?.another],
  ]
  const offered = answers.filter(([, , isOffered = true]) => isOffered)
  const choice = await actionSheet({
    title: `上次提交没有收到答复，请先${seenIn ? `到“${seenIn}”` : ''}查看`,
    actions: offered.map(([name]) => ({ name })),
  })
  if (choice !== undefined) offered[choice]?.[1]()
}
