import { gzipSync } from 'node:zlib'
import type { Browser, Page, Response } from 'playwright-core'

/**
 * Runs in the browser. `stood(selector, number)` settles when so many matches are there and the last one is on the
 * screen, in a frame that has been drawn, and gives the moment. Lists measure their rows while a frame is made, so
 * only its end shows what is in it.
 */
const clock = `
  globalThis.__name = (own) => own
  globalThis.lastTap = 0
  addEventListener('click', (event) => (lastTap = event.timeStamp), true)
  globalThis.stood = (selector, number) => new Promise((resolve) => {
    const look = () => {
      const all = document.querySelectorAll(selector)
      const made = all.length >= number ? all[all.length - 1] : undefined
      const drawn = new MessageChannel()
      drawn.port1.onmessage = () => {
        if (made?.checkVisibility({ visibilityProperty: true })) resolve(performance.now())
        else requestAnimationFrame(look)
      }
      drawn.port2.postMessage(0)
    }
    requestAnimationFrame(look)
  })`

export interface Phone {
  page: Page
  /** Milliseconds from the start of the loading until this is on the screen. */
  loaded(selector: string): Promise<number>
  /** Milliseconds from the tap on one thing until another, the `number`th of its kind, is on the screen. */
  tap(button: string, selector: string, number?: number): Promise<number>
  /** Kilobytes of script and style that have come, by gzip. */
  weight(): Promise<number>
  close(): Promise<void>
}

/** Opens an address on a slow phone: the processor has a quarter of its speed. */
export async function slowPhone(
  browser: Browser,
  address: string,
  storage: Record<string, unknown> = {},
): Promise<Phone> {
  const localStorage = Object.entries(storage).map(([name, value]) => ({
    name,
    value: JSON.stringify(value),
  }))
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    serviceWorkers: 'block',
    storageState: { cookies: [], origins: [{ origin: new URL(address).origin, localStorage }] },
  })
  await context.addInitScript(clock)
  const page = await context.newPage()
  // They are read once somebody asks for their weight: a page that closes may still be loading some.
  const files: Response[] = []
  page.on('response', (response) => {
    if (/javascript|css/.test(response.headers()['content-type'] ?? '')) files.push(response)
  })
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await page.goto(address, { waitUntil: 'commit' })
  return {
    page,
    loaded: (selector) => page.evaluate<number>(`stood(${JSON.stringify(selector)}, 1)`),
    async tap(button, selector, number = 1) {
      await page.waitForTimeout(500)
      const moment = page.evaluate<number>(`stood(${JSON.stringify(selector)}, ${number})`)
      await page.locator(button).last().tap()
      return (await moment) - (await page.evaluate<number>('lastTap'))
    },
    async weight() {
      await page.waitForLoadState('networkidle')
      const bodies = await Promise.all(files.map((file) => file.body()))
      return bodies.reduce((sum, body) => sum + gzipSync(body, { level: 9 }).length, 0) / 1024
    },
    close: () => context.close(),
  }
}

type Figures = Record<string, number>

/** The lower quarter: what lies above it is mostly what else the machine had to do. */
const typical = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 4)] ?? 0

/** Measures several things in turns, so that a busy moment meets them all, and gives the typical figures of each. */
export async function inTurns(
  times: number,
  measures: readonly (() => Promise<Figures>)[],
): Promise<Figures[]> {
  const runs = measures.map((): Figures[] => [])
  for (let turn = 0; turn < times; turn++)
    for (const [at, measure] of measures.entries()) runs[at]?.push(await measure())
  return runs.map((figures) => {
    const names = Object.keys(figures[0] ?? {})
    return Object.fromEntries(names.map((name) => [name, typical(figures.map((run) => run[name] ?? 0))]))
  })
}
