import { mkdirSync, readdirSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { giveUp, home, load, prepare } from './prepare.mjs'

const dist = join(home, 'dist')
const sources = ['src', 'public', 'build', 'index.html', 'vite.config.ts', 'package-lock.json', '.env.local']
const hour = 3600_000

const changed = (file) => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0
const entriesOf = (folder) => readdirSync(folder, { recursive: true }).map((name) => join(folder, name))

/** The folders count too: theirs is the time of the last file that was removed. */
function lastChange() {
  const places = sources.map((name) => join(home, name))
  const inside = places
    .filter((place) => statSync(place, { throwIfNoEntry: false })?.isDirectory())
    .flatMap(entriesOf)
  return Math.max(...[...places, ...inside].map(changed))
}

async function buildInto(folder) {
  const { build } = await import('vite')
  try {
    await build({ root: home, logLevel: 'warn', build: { outDir: folder } })
  } catch (failure) {
    rmSync(folder, { recursive: true, force: true })
    giveUp(`The app could not be built.\n${failure.message}`)
  }
}

/** They name the others. */
const last = ['index.html', 'sw.js']

/** Moves the files into place one by one. */
function moveIn(folder) {
  const files = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name))
    .sort((a, b) => last.indexOf(basename(a)) - last.indexOf(basename(b)))
  for (const file of files) {
    const place = join(dist, file.slice(folder.length))
    mkdirSync(dirname(place), { recursive: true })
    renameSync(file, place)
  }
  rmSync(folder, { recursive: true })
}

/**
 * Builds the app if its sources are newer than the last build. The code of earlier builds stays for an hour:
 * an app that is open at the time still finds its pages.
 */
export async function buildApp() {
  // They lie among the sources: written later, they would call for another build.
  const { writeTags } = await load('build/components.ts')
  writeTags()
  const page = join(dist, 'index.html')
  if (changed(page) > lastChange()) return
  const start = new Date()
  console.log('Building the app…')
  const fresh = join(dist, `.new-${process.pid}`)
  await buildInto(fresh)
  moveIn(fresh)
  // What changed while it was built is not in it.
  utimesSync(page, start, start)
  for (const file of entriesOf(join(dist, 'assets'))) {
    if (changed(file) < start.getTime() - hour) rmSync(file, { force: true })
  }
}

// npm run build
if (process.argv[1] === fileURLToPath(import.meta.url)) {
  prepare()
  await buildApp()
  console.log('The app is in dist/.')
  const { inventedDetails } = await load('src/operator.ts')
  const invented = process.env.VITE_BASE_URL ? inventedDetails(process.env) : []
  if (invented.length)
    console.log(
      `\nIts legal texts still hold invented details. Set these in .env.local:\n  ${invented.join('\n  ')}`,
    )
}
