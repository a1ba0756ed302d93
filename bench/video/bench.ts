import type { Browser } from 'playwright-core'
import { startSite } from '../../server/index.ts'
import { startLive } from '../../server/site/cameras.ts'
import { cameras } from '../../server/site/deviceCameras.ts'
import { storageOf } from '../../server/site/logins.ts'
import { people } from '../../server/site/people.ts'
import { serve } from '../serve.ts'
import { inTurns, slowPhone } from '../stopwatch.ts'

/** In milliseconds, seconds and frames. */
const limits = { second: 600, wall: 2500, held: 15 }

/** From the tap on a card to its second frame, with the gateway's start in between. */
async function measureCard(browser: Browser, address: string) {
  const phone = await slowPhone(browser, address, people[0] && storageOf(people[0]))
  const page = phone.page.locator('.page:not([inert])')
  await page.getByText('视频监控', { exact: true }).first().tap()
  const button = page.getByText('点击播放')
  const measure = async () => {
    await button.first().waitFor()
    await phone.page.waitForTimeout(500)
    const seen = phone.page.evaluate<number>(`new Promise((resolve) => {
      const look = () => {
        const video = document.querySelector('.page:not([inert]) video')
        if (!video) return requestAnimationFrame(look)
        video.requestVideoFrameCallback(() => video.requestVideoFrameCallback((now) => resolve(now)))
      }
      look()
    })`)
    await button.first().tap()
    return (await seen) - (await phone.page.evaluate<number>('lastTap'))
  }
  const first = await measure()
  await page.getByText('停止').tap()
  const again = await measure()
  await phone.close()
  return { first, again }
}

async function measureWall(browser: Browser, app: string, site: string) {
  const phone = await slowPhone(browser, app)
  const shown = cameras.filter(({ codec }) => codec === 'H.264').slice(0, 12)
  const addresses = shown.map((camera) => `ws${site.slice(4)}sample/sockets/${startLive(camera)}/live.mp4`)
  await phone.page.waitForFunction('globalThis.playAll')
  const wall = await phone.page.evaluate<number>(`playAll(${JSON.stringify(addresses)})`)
  await phone.page.waitForTimeout(20_000)
  const [lost, held] = await phone.page.evaluate<[number, number]>('[lostFrames(), held()]')
  await phone.close()
  return { wall, lost, held }
}

/** How soon a camera's picture moves, and how twelve of them do. */
export default async function video(browser: Browser) {
  const [app, { port, close }] = [await serve('video/app'), await startSite({ port: 0 })]
  const site = `http://localhost:${port}/`
  const [card = {}] = await inTurns(5, [() => measureCard(browser, site)])
  const [all = {}] = await inTurns(1, [() => measureWall(browser, app.address, site)])
  await Promise.all([app.close(), close()])
  const { first = 0, again = 0 } = card
  const { wall = 0, lost = 0, held = 0 } = all
  const text = (figure: number) => figure.toFixed(0)
  console.log(
    `A camera's second frame: ${text(first)} ms after the tap, ${text(again)} ms the next time (limit ${limits.second} ms)\n` +
      `Twelve cameras move after ${text(wall)} ms (limit ${limits.wall} ms), lost ${lost} frames in 20 s ` +
      `and hold ${text(held)} s each (limit ${limits.held} s)`,
  )
  if (again > limits.second || wall > limits.wall || held > limits.held) process.exitCode = 1
}
