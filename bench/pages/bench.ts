import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import type { Browser } from 'playwright-core'
import Components from 'unplugin-vue-components/vite'
import type { InlineConfig } from 'vite'
import { startSite } from '../../server/index.ts'
import { storageOf } from '../../server/site/logins.ts'
import { people } from '../../server/site/people.ts'
import { serve } from '../serve.ts'
import { inTurns, slowPhone } from '../stopwatch.ts'

const bare: InlineConfig = {
  configFile: false,
  plugins: [vue(), Components({ dirs: [], dts: false, resolvers: [VantResolver()] })],
}

const back = '[aria-label=返回]'

async function measurePages(browser: Browser, address: string, crowded: boolean) {
  const phone = await slowPhone(browser, address)
  const times = {
    tiles: await phone.loaded('.tile'),
    list: await phone.tap('.tile', '.row-8'),
    back: await phone.tap(back, '.tile'),
    listAgain: await phone.tap('.tile', '.row-8'),
    backAgain: await phone.tap(back, '.tile'),
    crowdedList: 0,
    crowdedBack: 0,
    weight: await phone.weight(),
  }
  if (crowded) {
    await phone.page.evaluate('fillUp()')
    times.crowdedList = await phone.tap('.tile', '.row-8', 19)
    times.crowdedBack = await phone.tap(back, '.tile', 2)
  }
  await phone.close()
  return times
}

/** The workbench asks the sample site for its tiles; the bare page has them at hand. */
async function measureEntry(browser: Browser, address: string) {
  const phone = await slowPhone(browser, address, people[0] && storageOf(people[0]))
  const page = '.page:not([inert]) .page-scroll'
  const [content, tiles] = await Promise.all([
    phone.loaded(`${page} > :not(.page-pull, [role=status])`),
    phone.loaded(`${page} .menu-tile`),
  ])
  const times = { content, tiles, weight: await phone.weight() }
  await phone.close()
  return times
}

const columns = (...cells: string[]) =>
  console.log(cells.map((cell, at) => (at ? cell.padStart(10) : cell.padEnd(46))).join(''))

function compare(what: string, unit: string, ours: number | undefined, theirs: number | undefined) {
  const [own = 0, other = 0] = [ours, theirs]
  columns(what, `${own.toFixed(0)} ${unit}`, `${other.toFixed(0)} ${unit}`, (own / other).toFixed(2))
}

/** The app's pages beside a bare page of the same content: what loads, how soon it stands, and the way back. */
export default async function pages(browser: Browser) {
  const [app, plain, site] = [
    await serve('pages/app'),
    await serve('pages/bare', bare),
    await startSite({ port: 0 }),
  ]
  const [ours = {}, theirs = {}, entry = {}] = await inTurns(11, [
    () => measurePages(browser, app.address, true),
    () => measurePages(browser, plain.address, false),
    () => measureEntry(browser, `http://localhost:${site.port}/`),
  ])
  await Promise.all([app.close(), plain.close(), site.close()])

  columns('', 'app', 'bare', 'ratio')
  compare('Entry page: JS and CSS, gzip', 'KB', entry.weight, theirs.weight)
  compare('Entry page: first content', 'ms', entry.content, theirs.tiles)
  compare('Entry page: tiles, with the calls they need', 'ms', entry.tiles, theirs.tiles)
  compare('Runtime alone: JS and CSS, gzip', 'KB', ours.weight, theirs.weight)
  compare('Runtime alone: tiles', 'ms', ours.tiles, theirs.tiles)
  compare('Row 8 of a pushed list', 'ms', ours.list, theirs.list)
  compare('  the second time', 'ms', ours.listAgain, theirs.listAgain)
  compare('  over twenty open pages', 'ms', ours.crowdedList, theirs.listAgain)
  compare('Back', 'ms', ours.back, theirs.back)
  compare('  the second time', 'ms', ours.backAgain, theirs.backAgain)
  compare('  over twenty open pages', 'ms', ours.crowdedBack, theirs.backAgain)
}
