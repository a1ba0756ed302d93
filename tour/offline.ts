/*
 * The app on the phone itself: kept there, it starts without a network, and it takes newer builds. The tour leaves that
 * out, so that its phones don't all fetch the whole app.
 */
import { cp, mkdtemp, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { chromium, type BrowserContext, type BrowserContextOptions, type Page } from 'playwright-core'
import { startSite } from '../server/index.ts'
import { offerUpdate } from '../server/site/appUpdate.ts'
import { storageOf } from '../server/site/logins.ts'
import { personOf } from '../server/site/people.ts'
import { people, top } from './stop.ts'

/** A busy machine takes its time to keep a thousand files. */
const patience = 120_000

/** Puts a newer build into the folder, in which all code has another name. That of the old one is gone. */
async function deploy(folder: string): Promise<void> {
  const assets = join(folder, 'assets')
  const old = new Set((await readdir(assets)).filter((name) => name.endsWith('.js')))
  const rename = (text: string) =>
    text.replace(/[\w.-]+\.js/g, (name) => (old.has(name) ? name.replace('.js', '-newer.js') : name))
  const rewrite = async (place: string, name: string) => {
    const text = await readFile(join(place, name), 'utf8')
    await rm(join(place, name))
    await writeFile(join(place, rename(name)), rename(text))
  }
  const naming = (await readdir(assets)).filter((name) => /\.js(on)?$/.test(name))
  await Promise.all(naming.map((name) => rewrite(assets, name)))
  await rewrite(folder, 'index.html')
  await rewrite(folder, 'sw.js')
  const worker = await readFile(join(folder, 'sw.js'), 'utf8')
  await writeFile(join(folder, 'sw.js'), worker.replace(/(?<="made":")[^"]+/, new Date().toISOString()))
}

/** Opens a page that needs no server but its own code. */
async function open(page: Page, path: string, content: string) {
  await page.evaluate((path) => void (location.hash = `#/${path}`), path)
  await top(page).getByText(content).waitFor()
}
const openSettings = (page: Page) => open(page, 'pages/Settings/Settings', '当前版本号')

const runsNewer = (page: Page) => page.locator('script[src$="-newer.js"]').waitFor({ state: 'attached' })

/** The browser's driver has a wait of its own, which takes any promise for a yes. */
async function until(page: Page, holds: () => Promise<boolean>) {
  const end = Date.now() + patience
  // The page may start anew meanwhile.
  while (!(await page.evaluate(holds).catch(() => false))) {
    if (Date.now() > end) throw new Error(`It never came to this: ${holds}`)
    await setTimeout(200)
  }
}

interface Journey {
  name: string
  options?: BrowserContextOptions
  go: (phone: BrowserContext, address: string, folder: string) => Promise<unknown>
}

const journeys: Journey[] = [
  {
    name: 'a phone keeps the app, starts it without a network, takes a newer build and lets go of all',
    async go(phone, address, folder) {
      const early = await phone.newPage()
      await early.goto(address)
      await until(early, async () => !!navigator.serviceWorker.controller)

      await phone.setOffline(true)
      // The window that was there before the worker.
      await open(early, 'pages/Settings/off', '请谨慎操作')
      const page = await phone.newPage()
      await page.goto(address)
      await openSettings(page)
      await phone.setOffline(false)

      await deploy(folder)
      offerUpdate('free')
      await page.goto(address)
      await page.getByRole('button', { name: '立即更新' }).click()
      await runsNewer(page)
      // It was open all the time, and its code is gone from the server.
      await openSettings(early)
      // A worker that the driver took offline never rests again, and would not make room for another.
      await early.close()

      await cp('deploy/remove-worker.js', join(folder, 'sw.js'))
      await page.goto(address)
      await until(page, async () => {
        const left = [await navigator.serviceWorker.getRegistrations(), await caches.keys()]
        // If a page was loading just then, the browser waits until the old worker rests. One that a script drives never
        // rests, but at the next start the new one takes over.
        if (left.flat().length && performance.now() > 20_000) location.reload()
        return !left.flat().length
      })
    },
  },
  {
    name: 'a phone tries again to keep the app when a part of it did not come',
    async go(phone, address, folder) {
      const page = await phone.newPage()
      await page.clock.install()
      await rename(join(folder, 'static'), join(folder, 'away'))
      await page.goto(address)
      await until(page, async () => {
        const isKept = await navigator.serviceWorker.getRegistration()
        return !isKept && (await caches.keys()).length > 0
      })
      await rename(join(folder, 'away'), join(folder, 'static'))
      await page.clock.runFor(60_000)
      await until(page, async () => !!navigator.serviceWorker.controller)
    },
  },
  {
    name: 'a page that was opened in a dead spot comes with the network, though the app is not kept yet',
    options: { serviceWorkers: 'block' },
    async go(phone, address) {
      const page = await phone.newPage()
      await page.goto(address, { waitUntil: 'networkidle' })
      await phone.setOffline(true)
      await open(page, 'pages/Settings/Settings', '重新加载')
      await phone.setOffline(false)
      await top(page).getByText('当前版本号').waitFor()
    },
  },
  {
    name: 'an app that is not kept starts the newer build when its own is gone from the server',
    options: { serviceWorkers: 'block' },
    async go(phone, address, folder) {
      const page = await phone.newPage()
      // The code of the tabs comes ahead. If that failed, the app would start anew before anybody has opened a page.
      await page.goto(address, { waitUntil: 'networkidle' })
      await deploy(folder)
      await openSettings(page)
      await runsNewer(page)
    },
  },
]

/** Tells whether all went well. */
export async function offline(executablePath: string): Promise<boolean> {
  const browser = await chromium.launch({ executablePath })
  const login = Object.entries(storageOf(personOf(people.manager)!))
  const localStorage = login.map(([name, value]) => ({ name, value: JSON.stringify(value) }))
  let failed = 0
  for (const { name, options, go } of journeys) {
    const folder = await mkdtemp(join(tmpdir(), 'kestrova-'))
    await cp('dist', folder, { recursive: true })
    const site = await startSite({ port: 0, built: folder })
    const address = `http://localhost:${site.port}`
    const phone = await browser.newContext({
      ...options,
      storageState: { cookies: [], origins: [{ origin: address, localStorage }] },
    })
    phone.setDefaultTimeout(patience)
    await go(phone, address, folder).catch((failure: Error) => {
      failed++
      console.log(`\n${name}\n  ${failure.stack}`)
    })
    offerUpdate('no')
    await phone.close()
    await site.close()
    await rm(folder, { recursive: true })
  }
  await browser.close()
  console.log(`\nThe app on the phone: ${journeys.length - failed} passed, ${failed} failed`)
  return !failed
}
