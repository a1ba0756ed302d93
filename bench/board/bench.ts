import type { Browser } from 'playwright-core'
import { serve } from '../serve.ts'
import { inTurns, slowPhone } from '../stopwatch.ts'

/** In milliseconds. */
const limit = 4
const tasks = 10_000

/** How long a letter in the search box and a colleague's change take on the board of a large plan, up to its rows. */
export default async function board(browser: Browser) {
  const app = await serve('board/app')
  const measure = async () => {
    const phone = await slowPhone(browser, app.address)
    const time = (call: string) => phone.page.evaluate<number>(call)
    await phone.page.waitForFunction('globalThis.openBoard')
    await time(`openBoard(${tasks})`)
    const letter = await time('type(20)')
    const change = await time('receiveChanges(200)')
    await phone.close()
    return { letter, change }
  }
  const [figures = {}] = await inTurns(5, [measure])
  await app.close()
  const { letter = 0, change = 0 } = figures
  console.log(
    `On a board of ${tasks} tasks: a letter ${letter.toFixed(1)} ms, a colleague's change ${change.toFixed(1)} ms ` +
      `(limit ${limit} ms)`,
  )
  if (Math.max(letter, change) > limit) process.exitCode = 1
}
