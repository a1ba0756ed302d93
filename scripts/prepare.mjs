/*
 * What every command needs first, on a machine that has nothing but Node.js: a Node.js that is new enough, the
 * packages, and TypeScript that runs as it is.
 */
import { spawnSync } from 'node:child_process'
import { randomBytes } from 'node:crypto'
import { appendFileSync, existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const home = fileURLToPath(new URL('..', import.meta.url))

/** Ends the command with a sentence in place of a stack trace. */
export function giveUp(sentence) {
  console.error(`\n${sentence}`)
  process.exit(1)
}

function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19)) return
  giveUp(
    `Kestrova needs Node.js 20.19 or later (of version 22, 22.12 or later); this is ${process.versions.node}.`,
  )
}

const packagesIn = (file) => {
  try {
    return JSON.parse(readFileSync(join(home, file), 'utf8')).packages
  } catch {
    return undefined
  }
}

/** Installs the packages that are missing or of another version, and leaves a complete folder alone. */
function installPackages() {
  const wanted = packagesIn('package-lock.json')
  const present = packagesIn('node_modules/.package-lock.json')
  const complete = Object.entries(wanted ?? {}).every(
    ([place, { version, optional }]) =>
      !place || optional || (present?.[place]?.version === version && existsSync(join(home, place))),
  )
  if (present && complete) return
  console.log('Installing packages…')
  const how = present ? ['install', '--no-save'] : ['ci']
  const { status } = spawnSync('npm', [...how, '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: home,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) giveUp('The packages could not be installed: npm says why above.')
}

/** The cloud services know the app by a code. The sample site stands in for them, with one made up for this machine. */
function makeCloudCode() {
  const settings = join(home, '.env.local')
  if (existsSync(settings)) process.loadEnvFile(settings)
  if (process.env.VITE_CLOUD_CODE) return
  appendFileSync(settings, `\nVITE_CLOUD_CODE=${randomBytes(16).toString('hex')}\n`)
  process.loadEnvFile(settings)
}

export function prepare() {
  checkNode()
  installPackages()
  makeCloudCode()
  process.chdir(home)
}

let typescript

/** Loads a TypeScript file of the project; what it imports may be TypeScript too. */
export async function load(file) {
  // Registered twice, it would compile everything twice.
  typescript ??= (await import('tsx/esm/api')).register()
  return import(new URL(`../${file}`, import.meta.url).href)
}
