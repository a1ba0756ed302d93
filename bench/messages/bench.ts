import type { Browser } from 'playwright-core'
import { serve } from '../serve.ts'
import { slowPhone } from '../stopwatch.ts'

/** More than this, and a list stutters while colleagues write. */
const limit = 4

/** How long a new message takes among 500 conversations and 5,000 messages, up to the ordered rows and counts. */
export default async function messages(browser: Browser) {
  const app = await serve('messages/app')
  const phone = await slowPhone(browser, app.address)
  await phone.page.waitForFunction('globalThis.receiveFrames')
  const first = await phone.page.evaluate<number>('receiveFrames(1)')
  const usual = await phone.page.evaluate<number>('receiveFrames(200)')
  await phone.close()
  await app.close()
  console.log(
    `A new message: ${usual.toFixed(1)} ms, the first one ${first.toFixed(1)} ms (limit ${limit} ms)`,
  )
  if (usual > limit) process.exitCode = 1
}
