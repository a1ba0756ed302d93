import type { Browser } from 'playwright-core'
import { serve } from '../serve.ts'
import { inTurns, slowPhone } from '../stopwatch.ts'

/** In milliseconds. More than this for a message, and a list stutters while colleagues write. */
const limits = { message: 4, archive: 50 }

/**
 * How long a new message takes among 500 conversations and 20,000 messages, up to the ordered rows, the counts and
 * the messages of the open conversation; and how long 2,000 archived tasks take.
 */
export default async function messages(browser: Browser) {
  const app = await serve('messages/app')
  const measure = async () => {
    const phone = await slowPhone(browser, app.address)
    const time = (call: string) => phone.page.evaluate<number>(call)
    await phone.page.waitForFunction('globalThis.receiveFrames')
    const first = await time('receiveFrames(1, false)')
    const usual = await time('receiveFrames(200, false)')
    const open = await time('receiveFrames(200, true)')
    const archive = await time('saveArchive(2000)')
    await phone.close()
    return { first, usual, open, archive }
  }
  const [figures = {}] = await inTurns(5, [measure])
  await app.close()
  const { first = 0, usual = 0, open = 0, archive = 0 } = figures
  const text = (figure: number) => figure.toFixed(1)
  console.log(
    `A new message: ${text(usual)} ms, in the open conversation ${text(open)} ms, the first one ${text(first)} ms ` +
      `(limit ${limits.message} ms)\n2,000 archived tasks: ${text(archive)} ms (limit ${limits.archive} ms)`,
  )
  if (Math.max(usual, open) > limits.message || archive > limits.archive) process.exitCode = 1
}
