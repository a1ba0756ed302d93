import { isSame } from '@/functions/values'

/** What a report is known by: each photo has an address of its own, so nobody else's is the same. */
interface Report {
  words?: string | null
  photos: readonly (string | undefined)[]
}

/** Servers may lay out lines in their own way. */
const letters = ({ words }: Report) => words?.replace(/\s/g, '')

/** Whether a new report has arrived, though its reply was lost. */
export const isListed = (sent: Report, listed: readonly Report[]) =>
  listed.some((one) => letters(one) === letters(sent) && isSame(one.photos, sent.photos))
