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
}

/** The newest last; only that one shows. */
export const offers = shallowRef<readonly Offer[]>([])

/**
 * Tells of something at the top of the screen, and leaves people to what they do. A tap there opens the page. What was
 * offered for the same page before goes; the function that it returns takes this one away.
 */
export function offerNotice(offer: Offer): () => void {
  if (isHere(offer)) return () => {}
  offers.value = [...offers.value.filter(({ page }) => page !== offer.page), offer]
  return () => putAside(offer)
}

export const putAside = (offer: Offer) =>
  void (offers.value = offers.value.filter((other) => other !== offer))

/** Opens a page for whoever wants to see it now. Where that closes a form they have filled in, they are asked first. */
export async function follow(page: string): Promise<OpenPage | undefined> {
  return closesForm(page) && !(await mayLeave()) ? undefined : push(page)
}

function isHere({ page, of }: Offer) {
  const [path, query = ''] = page.split('?')
  const top = topPage()
  const wanted = Object.entries(of ?? readQuery(query))
  return path === `/${top?.route}` && wanted.every(([key, value]) => top?.query[key] === value)
}

// Whoever has come there needs no notice any more.
watch(stack, () => (offers.value = offers.value.filter((offer) => !isHere(offer))))
