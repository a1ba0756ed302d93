import { shallowRef, watch } from 'vue'
import { mayLeave } from './feedback'
import type { OpenPage } from './pages/page'
import { readQuery, type Query } from './pages/query'
import { closesForm, push, stack, topPage } from './pages/stack'

/** What somebody may want to see, and the page that shows it, with its query. */
export interface Offer {
  title?: string
  text: string
  page: string
  /** What of the query says which one is meant; all of it unless told. */
  of?: Query
  /**
   * It is one of many that come by themselves, and this page lists them: the newest stands for all, with the way there,
   * and they are put aside together.
   */
  list?: string
  /** It goes by itself after a while: what it tells of stands elsewhere, too, and nothing has to be done. */
  passes?: boolean
}

/** A notice that passes lies on the page for so long, in milliseconds. */
const glance = 8000

/** The newest last; only that one shows. */
export const offers = shallowRef<readonly Offer[]>([])

/**
 * Tells of something at the top of the screen, and leaves people to what they do. A tap there opens the page. What was
 * offered for the same page before goes.
 */
export function offerNotice(offer: Offer) {
  if (isHere(offer)) return
  offers.value = [...offers.value.filter(({ page }) => page !== offer.page), offer]
  if (offer.passes) setTimeout(() => takeAway(offer), glance)
}

export const takeAway = (offer: Offer) =>
  void (offers.value = offers.value.filter((other) => other !== offer))

/** Those that an offer stands for, itself included. */
export const alike = (offer: Offer) =>
  offers.value.filter((other) => other === offer || (offer.list && other.list === offer.list))

/** Somebody doesn't want to see it. */
export const putAside = (offer: Offer) => alike(offer).forEach(takeAway)

/** The page that a notice has opened last, and when it closed. */
let opened: OpenPage | undefined
let closedAt = -Infinity

/** Opens a page for whoever wants to see it now. Where that closes a form they have filled in, they are asked first. */
export async function follow(page: string): Promise<OpenPage | undefined> {
  if (closesForm(page) && !(await mayLeave())) return undefined
  opened = push(page)
  opened?.on('unload', () => (closedAt = Date.now()))
  return opened
}

/** Whoever reads what a notice has opened, has just closed it or lets others wait is taken nowhere by the next one. */
export const hasEnough = (rest: number) =>
  offers.value.some(({ list }) => list) ||
  (!!opened && stack.value.includes(opened)) ||
  Date.now() - closedAt < rest

function isHere({ page, of, list }: Offer) {
  const [path, query = ''] = page.split('?')
  const top = topPage()
  const here = `/${top?.route}`
  const wanted = Object.entries(of ?? readQuery(query))
  return here === list || (path === here && wanted.every(([key, value]) => top?.query[key] === value))
}

// Whoever has come there needs no notice any more.
watch(stack, () => (offers.value = offers.value.filter((offer) => !isHere(offer))))
