import { existsSync, readdirSync } from 'node:fs'
import { mkdir, rm } from 'node:fs/promises'
import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { chromium, type Browser } from 'playwright-core'
import { startSite } from '../server/index.ts'
import { storageOf } from '../server/site/logins.ts'
import { personOf } from '../server/site/people.ts'
import { pageTable } from '../src/pageTable.ts'
import { contactSheets } from './pictures.ts'
import { people, type Stop } from './stop.ts'
import { visit, type Look } from './visit.ts'

/** A stop on its way, with the name of its file in pages/. */
export interface Visit {
  stop: Stop
  chapter: string
  name: string
  /** Its file in the folder of pictures. */
  picture: string
  faults: string[]
}

const built = pageTable.map(({ path }) => path).filter((path) => existsSync(`src/${path}.vue`))
const pictures = '.tour'

/** What differs most on iPhones: everything here is visited there as well. */
const onIphones = ['assistant', 'cameras', 'forms', 'messages', 'privateChat']

async function allVisits(): Promise<Visit[]> {
  const files = readdirSync('tour/pages').filter((name) => name.endsWith('.ts'))
  const chapters = files.sort().map(async (file) => {
    const { default: stops } = (await import(`./pages/${file}`)) as { default: Stop[] }
    const chapter = file.slice(0, -3)
    const again = onIphones.includes(chapter) ? stops.map((stop) => ({ ...stop, iphone: true })) : []
    return [...stops, ...again].map((stop) => {
      const name = [stop.path, stop.about, stop.iphone && 'on an iPhone'].filter(Boolean).join(', ')
      const picture = `${name.replace(/[^\p{L}\p{N}]+/gu, '-')}.png`
      return { stop, chapter, name, picture, faults: [] }
    })
  })
  return (await Promise.all(chapters)).flat()
}

/** All pages that opened, at a stop or on the way. */
const seen = new Set<string>()

const loginOf = (stop: Stop) => {
  const person = personOf(people[stop.as ?? 'manager'])
  return person ? storageOf(person) : {}
}

interface Options extends Omit<Look, 'picture'> {
  pictures?: boolean
  only?: string
  dev?: boolean
}

async function visitAll(browser: Browser, visits: readonly Visit[], options: Options) {
  const { pictures: wanted, dev, size, text } = options
  const site = await startSite({ port: 0, dev })
  const address = `http://localhost:${site.port}`
  const open = ({ stop, picture }: Visit) =>
    built.includes(stop.path)
      ? visit(browser, address, stop, loginOf(stop), (path) => seen.add(path), {
          picture: wanted ? join(pictures, picture) : undefined,
          size,
          text,
        })
      : [`there is no src/${stop.path}.vue`]

  const left = [...visits]
  const walk = async () => {
    for (let next = left.shift(); next; next = left.shift()) next.faults = await open(next)
  }
  // On a machine that others use too, the setting TOUR_PHONES asks for fewer at a time.
  const phones = Number(process.env.TOUR_PHONES) || availableParallelism()
  await Promise.all(Array.from({ length: phones }, walk))
  // Eight phones at once can be too much for eight films; what fails alone as well is broken.
  for (const one of visits.filter(({ faults }) => faults.length)) {
    one.faults = await open(one)
    console.log(`\n${one.name}\n  ${one.faults.join('\n  ') || 'too slow beside others, well alone'}`)
  }
  await site.close()
}

/** Opens every page as a phone does. Tells how many were opened, and whether all is well. */
export async function tour(executablePath: string, options: Options) {
  const all = await allVisits()
  const visits = all.filter(
    ({ name, chapter }) => !options.only || `${chapter} ${name}`.includes(options.only),
  )
  if (options.pictures) {
    // Others may be touring as well: only this run's pictures make room.
    await mkdir(pictures, { recursive: true })
    await Promise.all(visits.map(({ picture }) => rm(join(pictures, picture), { force: true })))
  }
  const browser = await chromium.launch({
    executablePath,
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  })
  await visitAll(browser, visits, options)
  if (options.pictures) await contactSheets(browser, visits, pictures)
  await browser.close()

  const missing = options.only ? [] : built.filter((path) => !seen.has(path))
  if (missing.length)
    console.log(
      `\nBuilt, but never visited: add a stop to the subsystem's file in tour/pages/\n  ${missing.join('\n  ')}`,
    )
  const failed = visits.filter(({ faults }) => faults.length).length + missing.length
  const total = visits.length + missing.length
  console.log(`\nOpened ${visits.length} of ${total} pages: ${total - failed} passed, ${failed} failed`)
  return total > 0 && !failed
}
