import type { Browser, BrowserContextOptions, Page, Request } from 'playwright-core'
import { writeQuery } from '../src/platform/pages/query.ts'
import { top, type Stop } from './stop.ts'

const phone: BrowserContextOptions = {
  isMobile: true,
  hasTouch: true,
  locale: 'zh-CN',
  permissions: ['geolocation', 'camera', 'microphone', 'clipboard-read', 'clipboard-write', 'notifications'],
  geolocation: { latitude: 30.25, longitude: 120.17 },
  // Each phone is new: none of them is to fetch the whole app.
  serviceWorkers: 'block',
}
const iphone =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.5 Mobile/15E148 Safari/604.1'
const patience = 30_000
const quietTime = 200

const pathOf = (request: Request) => `${request.method()} ${new URL(request.url()).pathname}`

/** What failed, and in which line of the stop's steps. */
function inShort(failure: unknown): string {
  if (!(failure instanceof Error)) return String(failure)
  const line = /tour\/pages\/[^)\s]+/.exec(failure.stack ?? '')?.[0]
  return `${line ? `${line}: ` : ''}${failure.message}`
}

/** Notes what goes wrong on a page, and knows what it still waits for. */
function watch(page: Page) {
  const faults: string[] = []
  const waiting = new Set<Request>()
  let lastMove = Date.now()
  const done = (request: Request) => {
    waiting.delete(request)
    lastMove = Date.now()
  }
  page
    .on('pageerror', (error) => faults.push(`uncaught: ${error.stack ?? error.message}`))
    .on('crash', () => faults.push('the page crashed'))
    .on('console', (message) => {
      // The browser's own lines about failed requests have their entry below, with the path.
      if (message.type() === 'error' && !message.text().startsWith('Failed to load resource'))
        faults.push(`console: ${message.text()}`)
    })
    .on('request', (request) => void waiting.add(request))
    .on('requestfinished', done)
    .on('requestfailed', (request) => {
      done(request)
      // A page may give up a request itself.
      const why = request.failure()?.errorText ?? ''
      if (why !== 'net::ERR_ABORTED') faults.push(`unanswered: ${pathOf(request)} (${why})`)
    })
    .on('response', (response) => {
      // A stream is answered when it begins.
      if (/event-stream|^video/.test(response.headers()['content-type'] ?? '')) done(response.request())
      if (response.status() >= 400)
        faults.push(`unanswered: ${pathOf(response.request())} (${response.status()})`)
    })
  const stillAsks = () => {
    if (waiting.size) return `unanswered: ${[...waiting].map(pathOf).join(', ')}`
    return Date.now() - lastMove < quietTime ? 'it never stops asking the server' : undefined
  }
  return {
    faults,
    /** Looks until nothing is wrong, or patience ends: a slow processor draws late, and asks late. */
    async settle(look?: () => Promise<string | undefined>) {
      const end = Date.now() + patience
      for (;;) {
        const fault = stillAsks() ?? (await look?.())
        if (!fault) return
        if (Date.now() > end) return void faults.push(fault)
        await page.waitForTimeout(50)
      }
    },
  }
}

/** What is wrong with the picture: nothing below the title bar, or a page that waits or gave up. */
const lookAt = (page: Page) =>
  page.evaluate(() => {
    const parts = [
      ...document.querySelectorAll<HTMLElement>('.page:not([inert]) .page-scroll, .column > :not(main)'),
    ]
    const state = (role: string, text: string) =>
      parts
        .flatMap((part) => [...part.querySelectorAll<HTMLElement>(`[role=${role}]`)])
        .find((one) => one.innerText.includes(text))?.innerText
    const failure = state('alert', '加载失败')
    if (failure) return `it says that loading failed: ${failure.replace(/\s+/g, ' ')}`
    if (state('status', '加载中')) return 'it is still loading'
    const seen = (picture: Element) => {
      const { width, height, top, bottom } = picture.getBoundingClientRect()
      return width > 0 && height > 0 && top < innerHeight && bottom > 0
    }
    const pictures = 'img, svg, canvas, video, iframe, input, textarea'
    const filled = (part: HTMLElement) =>
      part.innerText.trim() || [...part.querySelectorAll(pictures)].some(seen)
    return parts.some(filled) ? undefined : 'the screen is blank'
  })

export interface Look {
  /** Where its picture goes, if one is wanted. */
  picture?: string
  /** Of the screen: "390x844". */
  size?: string
  /** The phone's setting for the size of texts, in percent. */
  text?: string
}

/**
 * Opens a stop on a phone of its own, with `login` in its storage, and tells what is wrong with it. `seen` hears of each
 * page that opens, also by a tap.
 */
export async function visit(
  browser: Browser,
  site: string,
  stop: Stop,
  login: Record<string, unknown>,
  seen: (path: string) => void,
  { picture, size = '390x844', text = '100' }: Look = {},
): Promise<string[]> {
  const address = `${site}/#/${stop.path}?${writeQuery(stop.query ?? {})}`
  // Somebody taps a notice: no other link leads to all pages.
  const stored = { ...login, noticed: [new URL(address).hash] }
  const localStorage = Object.entries(stored).map(([name, value]) => ({ name, value: JSON.stringify(value) }))
  const [width = 0, height = 0] = size.split('x').map(Number)
  const context = await browser.newContext({
    ...phone,
    viewport: { width, height },
    ...(stop.iphone && { userAgent: iphone }),
    storageState: { cookies: [], origins: [{ origin: site, localStorage }] },
  })
  context.setDefaultTimeout(patience)
  // The TypeScript loader gives named functions a helper that the browser doesn't know.
  await context.addInitScript('globalThis.__name = (own) => own')
  const page = await context.newPage()
  const settings = await context.newCDPSession(page)
  await settings.send('Page.setFontSizes', { fontSizes: { standard: Math.round(0.16 * Number(text)) } })
  if (stop.iphone) await settings.send('Emulation.setCPUThrottlingRate', { rate: 2 })
  const { faults, settle } = watch(page)
  page.on('framenavigated', (frame) => seen(/#\/([^?]*)/.exec(frame.url())?.[1] ?? ''))
  try {
    await page.goto(address)
    await top(page).waitFor()
    await settle()
    const opened = await top(page).getAttribute('data-page')
    if (opened !== stop.path) faults.push(`it led to ${opened}`)
    else await stop.steps?.(page)
    await settle(() => lookAt(page))
  } catch (failure) {
    faults.push(inShort(failure))
  }
  if (picture)
    await page
      .screenshot({ path: picture, animations: 'disabled' })
      .catch((failure) => faults.push(inShort(failure)))
  await context.close()
  return [...new Set(faults)]
}
