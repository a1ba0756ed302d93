import { randomInt } from 'node:crypto'

interface SmsCode {
  mobile: string
  code: string
  sentAt: Date
}

const minutes = 60_000
const lastsFor = 5 * minutes

/** The codes that were sent, the newest first. */
export const smsCodes: SmsCode[] = []

/** Phones whose code was confirmed, until when. */
const confirmed = new Map<string, number>()

/** No SMS leaves this machine: the code stands on the site's own page. */
export function sendSmsCode(mobile: string) {
  const code = String(randomInt(100_000, 1_000_000))
  smsCodes.unshift({ mobile, code, sentAt: new Date() })
  smsCodes.length = Math.min(smsCodes.length, 20)
}

export function confirmSmsCode(mobile: string, code: string): boolean {
  const last = smsCodes.find((one) => one.mobile === mobile)
  const right = last?.code === code && Date.now() - last.sentAt.getTime() < lastsFor
  if (right) confirmed.set(mobile, Date.now() + lastsFor)
  return right
}

/** What needs a confirmed phone uses the confirmation up. */
export function takeConfirmation(mobile: string): boolean {
  const until = confirmed.get(mobile) ?? 0
  confirmed.delete(mobile)
  return Date.now() < until
}
