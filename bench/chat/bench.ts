import type { Browser } from 'playwright-core'
import { serve } from '../serve.ts'
import { inTurns, slowPhone, type Phone } from '../stopwatch.ts'

/** In milliseconds. Beyond these, people wait for a chat, or see it stutter. */
const limits = { opened: 600, arrived: 40, frame: 60 }

/** From the socket's frame until the message is on the screen, in the lower quarter of eight. */
const arrival = `(async () => {
  const times = []
  while (times.length < 8) {
    const start = performance.now()
    const id = receiveMessage()
    times.push((await stood('[data-key="' + id + '"]', 1)) - start)
    await new Promise((resolve) => setTimeout(resolve, 200))
  }
  return times.sort((a, b) => a - b)[2]
})()`

/** Notes the longest time between two frames until it is asked. */
const watchFrames = `(() => {
  let before = performance.now()
  let longest = 0
  const next = (now) => {
    longest = Math.max(longest, now - before)
    before = now
    if (!globalThis.framesEnd) requestAnimationFrame(next)
  }
  globalThis.framesEnd = false
  requestAnimationFrame((now) => { before = now; requestAnimationFrame(next) })
  globalThis.longestFrame = () => { globalThis.framesEnd = true; return longest }
})()`

/** A finger throws the list up again and again; gives the longest time between two frames. */
async function fling({ page }: Phone) {
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 195, y }] })
  const place = () => page.evaluate<number>("document.querySelector('[role=log]').scrollTop")
  const before = await place()
  await page.evaluate(watchFrames)
  for (let throws = 0; throws < 8; throws++) {
    await touch('touchStart', 150)
    for (let y = 200; y <= 600; y += 50) await touch('touchMove', y)
    await touch('touchEnd')
    await page.waitForTimeout(150)
  }
  const longest = await page.evaluate<number>('longestFrame()')
  if (before - (await place()) < 3000) throw new Error('The list did not scroll')
  return longest
}

/** The chat with 5,000 messages of one conversation: how soon it opens, takes a new message, and how it scrolls. */
export default async function chat(browser: Browser) {
  const app = await serve('chat/app')
  const [figures = {}] = await inTurns(7, [
    async () => {
      const phone = await slowPhone(browser, app.address)
      await phone.loaded('.open')
      await phone.page.evaluate('fill()')
      await phone.tap('.open', '[data-key="5000"]')
      await phone.tap('[aria-label=返回]', '.open')
      await phone.page.evaluate('fill()')
      const opened = await phone.tap('.open', '[data-key="5000"]')
      await phone.page.waitForTimeout(500)
      const arrived = await phone.page.evaluate<number>(arrival)
      await phone.page.waitForTimeout(300)
      const frame = await fling(phone)
      await phone.close()
      return { opened, arrived, frame }
    },
  ])
  await app.close()
  const { opened = 0, arrived = 0, frame = 0 } = figures
  const line = (what: string, figure: number, limit: number) =>
    console.log(`${what}: ${figure.toFixed(0)} ms (limit ${limit} ms)`)
  line('A chat with 5,000 messages opens at its last one', opened, limits.opened)
  line('  a new message stands there', arrived, limits.arrived)
  line('  the longest frame of a fling', frame, limits.frame)
  if (opened > limits.opened || arrived > limits.arrived || frame > limits.frame) process.exitCode = 1
}
