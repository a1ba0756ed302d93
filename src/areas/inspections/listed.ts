import { isSame } from '@/functions/values'
import type { OpenPage } from '@/platform/pages'
import { $refreshAndToPrev } from '@/utils/app'

interface Report {
  words?: string | null
  photos: readonly (string | undefined)[]
}

/** Servers may lay out lines in their own way. */
const letters = ({ words }: Report) => words?.replace(/\s/g, '')

/**
 * For a new report whose reply was lost: once the list has it, nothing is left to do on its page. Each photo has an
 * address of its own, so nobody else's report is the same.
 */
export function leaveIfListed(page: OpenPage, sent: Report, listed: readonly Report[]): boolean {
  const isListed = listed.some((one) => letters(one) === letters(sent) && isSame(one.photos, sent.photos))
  if (isListed) $refreshAndToPrev(page)
  return isListed
}
